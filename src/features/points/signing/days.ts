import { day, type Time } from '@/common/dates'

/** Special answers that the server sends instead of the record of days: signed today already, and too late. */
export const signedAlready = '99999'
export const endedAlready = '88888'
export const isDays = (record: string) => record !== signedAlready && record !== endedAlready

/** A record of signed days with the days to come; it has one sign for each, 1 for a day that was signed. */
export function futureTime(total: number, daily: number, record: string): string {
  const days = Math.ceil(total / daily)
  return Number.isFinite(days) ? record.padEnd(days, '0') : record
}

/** What the last signed day has paid: the end of the points may be less than a day's share. */
export function paidLast(total: number, daily: number, record: string): number {
  const before = (record.split('1').length - 2) * daily
  return Math.max(0, Math.min(daily, total - before))
}

/** Whether a day, counted from the first, is to come (2), today (1) or past (0) on the phone's calendar. */
export function gradingTime(start: Time, days: number, now: Time = Date.now()): 0 | 1 | 2 {
  const dateOf = (time: number) => new Date(time).setHours(0, 0, 0, 0)
  const [meant, today] = [dateOf(new Date(start).getTime() + days * day), dateOf(new Date(now).getTime())]
  return meant > today ? 2 : meant === today ? 1 : 0
}

type DayLook = 'signed' | 'today' | 'open' | 'missed'

/** How the day with this sign looks on the card. */
export function dayLook(sign: string, grade: 0 | 1 | 2): DayLook {
  if (sign === '1' && grade < 2) return grade ? 'today' : 'signed'
  return grade ? 'open' : 'missed'
}

/** Seconds as "mm:ss". */
export const countdown = (seconds: number) =>
  [seconds / 60, seconds % 60].map(part => String(Math.trunc(part)).padStart(2, '0')).join(':')
