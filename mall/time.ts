import { day } from '../src/common/dates'

/** The story is told from today: what was fresh when it was written is fresh at every run. */
export const daysAgo = (days: number) => new Date(Date.now() - days * day).toISOString()
