import { computed, type ShallowRef } from 'vue'
import type { Message } from './frame'

export const blockSize = 20

/**
 * What was said, in blocks for drawing. They are counted from the first message that came: while the chat grows
 * at its ends, the blocks between stay as they are. Each goes by its number; older ones are negative.
 */
export function useBlocks(messages: ShallowRef<Message[]>) {
  let origin: string | undefined
  return computed(() => {
    const all = messages.value
    origin ??= all[0]?.id
    const start = all.findIndex(({ id }) => id === origin)
    const blocks = new Map<number, Message[]>()
    all.forEach((message, index) => {
      const number = Math.floor((index - start) / blockSize)
      const block = blocks.get(number)
      if (block) block.push(message)
      else blocks.set(number, [message])
    })
    return [...blocks]
  })
}
