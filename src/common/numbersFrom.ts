/** Random numbers from 0 to 1 for tests: the same in each run. */
export function numbersFrom(seed: number) {
  let state = seed * 9_999_991
  return () => (state = (state * 48271) % 2147483647) / 2147483647
}
