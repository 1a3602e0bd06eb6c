type End = string | number | undefined

/** Who names the ends of a range the other way round means the same range. An end that is open stays where it is. */
export function inOrder<T extends End>([from, to]: readonly [from: T, to: T]): [from: T, to: T] {
  const isOpen = [from, to].some(end => end === undefined || end === '')
  return isOpen || from! <= to! ? [from, to] : [to, from]
}
