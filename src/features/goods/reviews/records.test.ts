/*
 * Checks how grade counts, the days between two comments and a writer's name are derived, also
 * from missing input.
 */
import { expect, test } from 'vitest'
import { writerName } from './names'
import { daysLater, readCounts } from './records'

test.each([
  ['0,5,2,1', [5, 2, 1]],
  ['9,0,0,0', [0, 0, 0]],
  ['', [0, 0, 0]],
  [undefined, [0, 0, 0]],
])('the counts %j', (text, counts) => expect(readCounts(text)).toEqual(counts))

test('what is added on the 4th at 9 comes two days after the 1st at 10', () => {
  // Date.parse gives milliseconds, create_time holds seconds. The gap tested is 71 hours, which
  // rounds down to 2 days.
  const at = (time: string) => ({ create_time: Date.parse(time) / 1000 })
  expect(daysLater(at('2024-05-01T10:00'), at('2024-05-04T09:00'))).toBe(2)
})

const review = { self_id: '123' }
// A summary without any name still yields the id unmasked, but only a dash when masked.
test.each([
  [undefined, '用户123', '用***'],
  [{ ID: 123, nickname: '小满', username: 'xm' }, '小满', '小***'],
  [{ ID: 123, nickname: '', username: 'xm' }, 'xm', 'x***'],
  [{ ID: 123, nickname: '😀乐' }, '😀乐', '😀***'],
  [{ ID: 123 }, '用户123', '-'],
])('the writer %j', (summary, name, masked) => {
  expect(writerName(review, summary)).toBe(name)
  expect(writerName(review, summary, true)).toBe(masked)
})
