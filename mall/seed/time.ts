const day = 24 * 3600 * 1000

/** The story is told from today: what was fresh when it was written is fresh at every run. */
export const daysAgo = (days: number) => new Date(Date.now() - days * day).toISOString()

export const unset = '0001-01-01T00:00:00Z'
