import { expect, test, vi } from 'vitest'
import type { Reply } from '@/common/request'
import { newDraft } from './useDraft'

type Answer = 'ok' | 'lost' | 'refused'
const replies: Record<Answer, Reply<number>> = {
  ok: { ok: true, data: 7 },
  lost: { ok: false, why: 'failed', msg: '' },
  refused: { ok: false, why: 'refused', msg: '' },
}

/** Each try is what the form holds, and how its requests are answered. */
type Try = [content: string, ...answers: Answer[]]

test.each<[tries: Try[], sent: string[]]>([
  [[['a', 'ok']], ['create a']],
  [
    [
      ['a', 'lost'],
      ['a', 'ok'],
    ],
    ['create a', 'create a'],
  ],
  [
    [
      ['a', 'lost'],
      ['b', 'ok', 'ok'],
    ],
    ['create a', 'create b', 'update 7 b'],
  ],
  [
    [
      ['a', 'lost'],
      ['b', 'lost'],
      ['a', 'ok', 'ok'],
    ],
    ['create a', 'create b', 'create a', 'update 7 a'],
  ],
  [
    [
      ['a', 'refused'],
      ['b', 'ok'],
    ],
    ['create a', 'create b'],
  ],
  [
    [
      ['a', 'lost'],
      ['b', 'ok', 'lost'],
      ['c', 'ok'],
    ],
    ['create a', 'create b', 'update 7 b', 'update 7 c'],
  ],
  [
    [
      ['a', 'ok'],
      ['b', 'lost'],
      ['a', 'ok'],
    ],
    ['create a', 'update 7 b', 'update 7 a'],
  ],
])('%j makes one record: %j', async (tries, expected) => {
  const store = newDraft<number>()
  const sent: string[] = []
  for (const [content, ...answers] of tries) {
    const answer = (request: string) => {
      sent.push(request)
      return Promise.resolve(replies[answers.shift()!])
    }
    const last = answers.at(-1)!
    const reply = await store(
      content,
      () => answer(`create ${content}`),
      id => answer(`update ${id} ${content}`),
    )
    expect(reply).toEqual(replies[last])
  }
  expect(sent).toEqual(expected)
})

test('a record that is known from the start is only changed', async () => {
  const create = vi.fn()
  const update = vi.fn(async () => replies.ok)
  expect(await newDraft(5)('a', create, update)).toEqual({ ok: true, data: 5 })
  expect(update).toHaveBeenCalledExactlyOnceWith(5, [])
  expect(create).not.toHaveBeenCalled()
})
