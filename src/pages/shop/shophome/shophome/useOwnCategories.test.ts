/*
 * Walks a shop's category tree against a mocked request and compares tabs, path and failure flag
 * after each step. The default mock answers from `tree`; single tests replace it once to refuse an
 * answer or hold it back. Choosing does not return its request, so the tests wait with `settled`
 * before they look.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { apiaxios } from '@/common/request'
import { useOwnCategories } from './useOwnCategories'

vi.mock('@/common/request')

/** Four levels, by the id above; a leaf answers with itself. */
const tree: Record<number, number[]> = { 0: [1, 2], 1: [11, 12], 2: [2], 11: [111], 111: [1111, 1112] }
type Answer = Awaited<ReturnType<typeof apiaxios>>
const named = (ids: number[] = []): Answer => ({
  ok: true,
  data: { recategories: ids.map(id => ({ cateGoryID: id, cate_gory_name: `类${id}` })) },
})

beforeEach(() => {
  // The deepest id that was sent decides which row of the tree comes back; without any it is the
  // top level.
  vi.mocked(apiaxios).mockImplementation(async ({ data }) => {
    const fields = data as Record<string, number>
    return named(tree[fields.third_id ?? fields.second_id ?? fields.first_id ?? 0])
  })
})

const keys = ({ tabs }: ReturnType<typeof useOwnCategories>) => tabs.map(({ key }) => key)
/**
 * A timer fires only after the promise callbacks already waiting, so the mocked answers have been
 * handled by then.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

test('categories lead down to the fourth level and back up again', async () => {
  const categories = useOwnCategories(() => 301)
  await categories.load()
  for (const id of [1, 11, 111, 1112]) {
    categories.choose(id)
    expect(categories.path.at(-1)).toBe(id)
    await settled()
  }
  // 1112 stands on the fourth level, where nothing more is asked for, so it stays marked among its
  // neighbours.
  expect([keys(categories), categories.chosen]).toEqual([[0, 1111, 1112], 1112])
  expect(categories.path).toEqual([1, 11, 111, 1112])

  // Goes from the level below 1, 11, 111 to the one below 1, 11, with nothing chosen there.
  await categories.leave()
  expect([keys(categories), categories.path]).toEqual([
    [0, 111],
    [1, 11],
  ])
})

test('a category with nothing below it is marked beside the others', async () => {
  const categories = useOwnCategories(() => 301)
  await categories.load()
  // The server answers 2 with itself, which counts as having nothing below.
  categories.choose(2)
  await settled()
  expect([keys(categories), categories.path, categories.isBelow]).toEqual([[0, 1, 2], [2], false])
})

test('a late answer does not lead away from what was chosen since', async () => {
  const categories = useOwnCategories(() => 301)
  await categories.load()
  let answer = (_: Answer) => {}
  // Only the first request is held back; the one for category 2 is answered as usual.
  vi.mocked(apiaxios).mockImplementationOnce(() => new Promise<Answer>(resolve => (answer = resolve)))
  categories.choose(1)
  categories.choose(2)
  answer(named(tree[1]))
  await settled()
  expect([keys(categories), categories.path]).toEqual([[0, 1, 2], [2]])
})

test('what is chosen outlasts a refresh, which also asks for categories that failed', async () => {
  const categories = useOwnCategories(() => 301)
  const refused: Answer = { ok: false, why: 'failed', msg: '' }
  // Refuses one request only; the next load gets the normal answer.
  vi.mocked(apiaxios).mockResolvedValueOnce(refused)
  await categories.load()
  expect([keys(categories), categories.failed]).toEqual([[0], true])
  await categories.load()
  expect([keys(categories), categories.failed]).toEqual([[0, 1, 2], false])

  categories.choose(2)
  await settled()
  await categories.load()
  expect(categories.path).toEqual([2])

  vi.mocked(apiaxios).mockResolvedValueOnce(refused)
  categories.choose(1)
  await settled()
  expect([keys(categories), categories.path, categories.failed]).toEqual([[0, 1, 2], [1], true])
  // The load asks for the level below 1 that was refused, not for the one still showing, and so
  // leads down.
  await categories.load()
  expect([keys(categories), categories.path, categories.failed]).toEqual([[0, 11, 12], [1], false])

  vi.mocked(apiaxios).mockResolvedValueOnce(refused)
  categories.choose(11)
  await settled()
  // Whoever turns to the others is not led back by the next load.
  categories.choose(0)
  await categories.load()
  expect([keys(categories), categories.path, categories.failed]).toEqual([[0, 11, 12], [1], false])
})

// Request 0 asks for the level below 1, request 1 renews the top level. If 0 is answered first,
// the level has changed and the late neighbours are dropped. If 1 is answered first, 1 is still
// chosen among its neighbours, and the answer to 0 then leads down. The path is [1] either way.
test.each([
  ['before', [0, 1]],
  ['after', [1, 0]],
])('a chosen category stays when those below it come %s its renewed neighbours', async (_, order) => {
  const categories = useOwnCategories(() => 301)
  await categories.load()
  const answers: ((answer: Answer) => void)[] = []
  vi.mocked(apiaxios).mockImplementation(() => new Promise<Answer>(resolve => answers.push(resolve)))
  categories.choose(1)
  categories.load()
  for (const place of order) {
    answers[place](named([tree[1], tree[0]][place]))
    await settled()
  }
  expect([keys(categories), categories.path]).toEqual([[0, 11, 12], [1]])
})
