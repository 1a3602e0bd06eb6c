/*
 * Checks that block numbers hang on the first message that came, so growth at either end leaves
 * the full blocks between untouched.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import { blockSize, useBlocks } from './useBlocks'
import type { Message } from './frame'

const said = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => ({ id: `m${first + index}` }) as Message)
const edges = (blocks: [number, Message[]][]) =>
  blocks.map(([number, block]) => [number, ...[block[0], block.at(-1)!].map(({ id }) => Number(id.slice(1)))])

test('a chat that grows at its ends keeps the blocks between as they are', () => {
  const messages = shallowRef<Message[]>([])
  const blocks = useBlocks(messages)
  expect(blocks.value).toEqual([])

  messages.value = said(101, 100 + 2 * blockSize)
  const known = edges(blocks.value)
  expect(known).toEqual([
    [0, 101, 100 + blockSize],
    [1, 101 + blockSize, 100 + 2 * blockSize],
  ])
  // With blocks of 20, message 98 lies 3 before the origin 101, and floor(-3 / 20) is -1. Message
  // 141 lies 40 after it and opens block 2.
  messages.value = said(98, 101 + 2 * blockSize)
  const last = 101 + 2 * blockSize
  expect(edges(blocks.value)).toEqual([[-1, 98, 100], ...known, [2, last, last]])
})
