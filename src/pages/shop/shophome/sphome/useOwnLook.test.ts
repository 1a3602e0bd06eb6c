/*
 * Loads a shop's look once, then repeats the load with requests failing one by one and all
 * together, and expects state and blocks to stay the same.
 */
import { expect, test, vi } from 'vitest'
import type { Reply } from '@/common/request'
import { useOwnLook } from './useOwnLook'

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs this object.
 */
const { asked } = vi.hoisted(() => ({ asked: {} as Record<string, object | undefined> }))
vi.mock('@/common/request', () => {
  const ask = async ({ url }: { url: string }): Promise<Reply<unknown>> => {
    // The last word of the path, before any query, picks the answer; a name without one makes the
    // request fail.
    const data = asked[url.match(/\w+(?=\?|$)/)![0]]
    return data ? { ok: true, data } : { ok: false, why: 'failed', msg: '' }
  }
  return { apiaxios: ask, apiaxios2: ask }
})

const parts = { getDiyList: { List: [{ types: '5', long_img: 'a.png' }] } }
const block = { components: 'componentimg', type: 8, list: JSON.stringify([{ url: 'b.png' }]) }
const composed = { getSuper_diyList: { list: [{ components: JSON.stringify([block]) }] } }
const nothing = { getLastUpLoad: {}, getDiyList: {}, getSuper_diyList: {} }

// In the third row both looks exist: parts win, and losing `getDiyList` must not let the composed
// one take over.
test.each([
  ['parts', { ...nothing, ...parts }],
  ['composed', { ...nothing, ...composed }],
  ['parts', { ...nothing, ...parts, ...composed }],
])('a home of %s stays as it is, whichever request of its refresh fails', async (state, answers) => {
  Object.assign(asked, answers)
  const look = useOwnLook(301)
  await look.load()
  const { blocks } = look
  expect([look.state, blocks.length]).toEqual([state, 1])

  for (const lost of [...Object.keys(answers).map(name => [name]), Object.keys(answers)]) {
    Object.assign(asked, answers, Object.fromEntries(lost.map(name => [name, undefined])))
    await look.load()
    expect([look.state, look.blocks]).toEqual([state, blocks])
  }
})
