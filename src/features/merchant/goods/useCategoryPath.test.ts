/*
 * Tests the category path with prepared answers from apiaxios, one for each load in the order of
 * the calls. The first test lets an older answer arrive after a newer one, and the second loses an
 * answer and asks again.
 */
import { expect, test, vi } from 'vitest'
import { type CategoryPath, useCategoryPath } from './useCategoryPath'

/**
 * vi.mock is moved above the imports, so the function it hands out has to be hoisted as well.
 */
const { apiaxios } = vi.hoisted(() => ({ apiaxios: vi.fn() }))
vi.mock('@/common/request', () => ({ apiaxios }))

const answer = (...IDs: number[]) => ({
  ok: true,
  data: { list: IDs.map(ID => ({ ID, name: `${ID}` })) },
})
/**
 * Tests work on a copy, because `choose` writes into the path it is given.
 */
const nowhere: CategoryPath = { first: undefined, second: undefined, third: undefined, four: undefined }

test('another choice clears what lay below, and only its own answer counts', async () => {
  const path = useCategoryPath()
  const chosen = { ...nowhere }
  apiaxios.mockResolvedValueOnce(answer(1, 2))
  await path.begin()
  expect(path.hidden()).toEqual(['second', 'third', 'four'])

  // Keeps the promise's resolver, so that the test decides when the answer for category 1 arrives.
  let arrive = (_reply: object) => {}
  apiaxios.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  chosen.first = 1
  const late = path.choose(chosen, 'first')
  expect(path.faults(chosen)).toHaveProperty('first')

  apiaxios.mockResolvedValueOnce(answer(21, 22))
  // 11 is a child of category 1 and must be cleared once the choice is 2.
  Object.assign(chosen, { first: 2, second: 11 })
  await path.choose(chosen, 'first')
  arrive(answer(11))
  await late
  expect(chosen).toEqual({ ...nowhere, first: 2 })
  expect(path.options[1]?.map(({ value }) => value)).toEqual([21, 22])

  // An empty list is an answer too: nothing lies below 22, so the path is complete and has no
  // faults.
  apiaxios.mockResolvedValueOnce(answer())
  chosen.second = 22
  await path.choose(chosen, 'second')
  expect([path.last(chosen), path.faults(chosen)]).toEqual([{ value: 22, text: '22' }, {}])
})

test('what lies below a choice is asked for again when the answer was lost', async () => {
  const path = useCategoryPath()
  const chosen = { ...nowhere, first: 1 }
  apiaxios.mockResolvedValueOnce(answer(1))
  await path.begin()
  apiaxios.mockResolvedValueOnce({ ok: false })
  await path.choose(chosen, 'first')
  expect(path.faults(chosen)).toHaveProperty('first')

  apiaxios.mockResolvedValueOnce(answer(11))
  path.complete(chosen)
  // `complete` returns no promise, so the test has to wait for the options to appear.
  await vi.waitFor(() => expect(path.hidden()).toEqual(['third', 'four']))
  expect(path.faults(chosen)).toEqual({})
})
