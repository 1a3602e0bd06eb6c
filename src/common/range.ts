type End = string | number | undefined

/** Who names the ends of a range the other way round means the same range. An end that is open stays where it is. */
export function inOrder<T extends End>([from, to]: readonly [from: T, to: T]): [from: T, to: T] {
  const isOpen = [from, to].some(end => end === undefined || end === '')
  return isOpen || from! <= to! ? [from, to] : [to, from]
}

/** From the start of the first day to the end of the last. Servers take both ends or none, so an open end lies far away. */
export function timesOfDays(days: readonly [from: string, to: string]): [from?: string, to?: string] {
  const [from, to] = inOrder(days)
  return from || to ? [`${from || '2000-01-01'} 00:00:00`, `${to || '2099-12-31'} 23:59:59`] : []
}
