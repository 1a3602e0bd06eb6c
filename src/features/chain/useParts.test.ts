/*
 * Runs saves against senders that record what reaches them, so that the requests left out can be
 * checked as well as the answers.
 */
import { expect, test } from 'vitest'
import type { Reply } from '@/common/request'
import { useParts } from './useParts'

test('a part that is changed, lost and changed back is sent again: the server may hold either', async () => {
  const parts = useParts()
  const sent: string[] = []
  // The failed "blue" has dropped the record of "red", so the third round is sent; the fourth
  // equals what the third stored and is skipped.
  for (const name of ['red', 'blue', 'red', 'red']) {
    await parts.store('colour', '颜色', name, async (colour): Promise<Reply<object>> => {
      sent.push(colour)
      return colour === 'blue' ? { ok: false, why: 'failed', msg: '' } : { ok: true, data: {} }
    })
  }
  expect(sent).toEqual(['red', 'blue', 'red'])
})

test('another try sends what is missing and what has changed', async () => {
  const parts = useParts()
  const sent: string[] = []
  let refused = 'red'
  const saveAll = (colours: Record<string, number>) =>
    parts.save(() =>
      Promise.all(
        Object.entries(colours).map(([name, price]) =>
          parts.store(name, name, price, async (): Promise<Reply<object>> => {
            sent.push(name)
            return name === refused ? { ok: false, why: 'refused', msg: '太贵' } : { ok: true, data: {} }
          }),
        ),
      ),
    )

  expect(await saveAll({ red: 1, blue: 1, green: 1 })).toBe(false)
  expect(parts.missing.value).toEqual(['red（太贵）'])

  refused = ''
  // Emptied in place, because the senders push into this same array.
  sent.length = 0
  expect(await saveAll({ red: 1, blue: 1, green: 2 })).toBe(true)
  // Blue is still stored at price 1 and is skipped; red had failed, and green went from 1 to 2.
  expect(sent).toEqual(['red', 'green'])
  expect(parts.missing.value).toEqual([])
})
