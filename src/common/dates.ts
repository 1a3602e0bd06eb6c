/** What the servers send for a time that was never set. */
export const unsetTime = '0001-01-01T00:00:00Z'

export type Time = string | number | Date

/** Whether a record's time has been set: a paid order has a time of payment. */
export const hasHappened = (time: Time | null | undefined) =>
  Boolean(time) && time !== unsetTime && !isNaN(new Date(time!).getTime())

/** In milliseconds. */
export const hour = 3_600_000
export const day = 24 * hour
/** The mall counts its days in the time of Beijing, which is so far ahead of the servers'. */
export const beijing = 8 * hour
/** The first midnight in Beijing from this moment on. */
export const nextMidnight = (time: number) => Math.ceil((time + beijing) / day) * day - beijing
const milliseconds = (time: Time) => new Date(time).getTime()

/** Writes a time by a pattern such as "yyyy-MM-dd hh:mm:ss", in local time; "-" for an unset or unreadable one. */
export function dateformat(time: Time | null | undefined, pattern: string): string {
  if (!hasHappened(time)) return '-'
  const date = new Date(time!)
  const month = date.getMonth() + 1
  const padded = (value: number) => (run: string) => String(value).padStart(run.length > 1 ? 2 : 1, '0')
  return pattern
    .replace(/y+/, run => String(date.getFullYear()).padStart(4, '0').slice(-run.length))
    .replace(/M+/, padded(month))
    .replace(/d+/, padded(date.getDate()))
    .replace(/h+/, padded(date.getHours()))
    .replace(/m+/, padded(date.getMinutes()))
    .replace(/s+/, padded(date.getSeconds()))
    .replace(/q+/, padded(Math.ceil(month / 3)))
    .replace(/S/, padded(date.getMilliseconds()))
}

/** A moment to the second, as records show it. */
export const timeText = (time: Time | null | undefined) => dateformat(time, 'yyyy-MM-dd hh:mm:ss')

export function isLeapYear(year: number): boolean {
  return (year % 4 === 0 && year % 100 !== 0) || year % 400 === 0
}

/** Whether a year has passed since `start`; a year that may hold a 29 February has 366 days. */
export function checkIsExceedOneYear(start: Time, end: Time): boolean {
  const [from, to] = [new Date(start), new Date(end)]
  const leapDay =
    (isLeapYear(from.getFullYear()) && from.getMonth() <= 2) ||
    (isLeapYear(to.getFullYear()) && to.getMonth() >= 2)
  const passed = to.getTime() - from.getTime()
  return passed >= (leapDay ? 366 : 365) * day
}

/** Whether `a` lies less than this many days after `b`. */
export function getDiffTimeIsLessDayHours(a: Time, b: Time, days: number): boolean {
  return milliseconds(a) - milliseconds(b) < days * day
}
