import { expect, test } from 'vitest'
import type { Reply } from '@/common/request'
import { useParts } from './useParts'

test('what was changed after a lost answer is sent once more: the answer may be about what it was', async () => {
  const parts = useParts()
  const sent: string[] = []
  const replies: Reply<object>[] = [{ ok: false, why: 'failed', msg: '' }]
  for (const name of ['red', 'blue', 'blue']) {
    await parts.store('colour', '颜色', name, async wish => {
      sent.push(wish)
      return replies.shift() ?? { ok: true, data: {} }
    })
  }
  expect(sent).toEqual(['red', 'blue', 'blue'])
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
  sent.length = 0
  expect(await saveAll({ red: 1, blue: 1, green: 2 })).toBe(true)
  expect(sent).toEqual(['red', 'green'])
  expect(parts.missing.value).toEqual([])
})
