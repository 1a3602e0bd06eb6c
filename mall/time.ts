import { day } from '../src/common/dates'

/** The story is told from today: what was fresh when it was written is fresh at every run. */
export const daysAgo = (days: number) => new Date(Date.now() - days * day).toISOString()

/** Does at most once a second what every request would do; a clock that tests have set counts too. */
export function onceASecond(now: () => number, act: () => void) {
  let last = -Infinity
  return () => {
    if (Math.abs(now() - last) < 1000) return
    last = now()
    act()
  }
}
