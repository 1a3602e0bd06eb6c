/*
 * Checks which address a category opens, what loading again does to the chosen tab, and how a host
 * with loaders and a goods page of its own replaces the defaults. Requests and page changes are
 * mocked: the tabs are built from the rows of `answer`, and results are read from the arguments of
 * `open`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type CategoryHost, home, otherHome, services } from './categoryHosts'
import { useCategoryTabs } from './useCategoryTabs'

/**
 * `vi.mock` is moved above the imports, so mocks that its factories name must be made by
 * `vi.hoisted` to exist by then.
 */
const { open, apiaxios } = vi.hoisted(() => ({ open: vi.fn(), apiaxios: vi.fn() }))
vi.mock('@/runtime/page', () => ({ open }))
vi.mock('@/common/request', () => ({ apiaxios }))

const answer = (...IDs: number[]) => ({
  ok: true,
  data: { list: IDs.map(ID => ({ ID, name: `${ID}`, sort: ID, isIndexShow: true })) },
})
// Tabs and grids get the same rows. Set before each test, because a test may put another answer in
// its place.
beforeEach(() => apiaxios.mockResolvedValue(answer(1, 2)))

// The address is filled from the top down. For "a service" the tabs are 1207, 1 and 2, so tab 2
// gives 1207, 2, 9; on the first tab the host's parent is the tab itself and isn't named twice,
// which leaves 1207, 9. An undefined `tid` counts as absent in the comparison.
test.each<[string, CategoryHost, tab: number, query: object]>([
  ['home', home, 1, { fid: 1, sid: 9 }],
  ['the first tab of the other home', otherHome, 0, { fid: 0, sid: 9 }],
  ['all services', services, 0, { fid: 1207, sid: 9 }],
  ['a service', services, 2, { fid: 1207, sid: 2, tid: 9 }],
])('a category under %s opens its goods', async (_, host, tab, query) => {
  const categories = useCategoryTabs(host, () => {})
  await categories.load()
  categories.choose(tab)
  categories.openGoods({ ID: 9, name: '' })
  expect(open).toHaveBeenLastCalledWith('/pages/goods/goods-list/goods-list', query)
})

test('a refresh keeps the chosen tab where it still exists, else the first is chosen', async () => {
  const chosen = vi.fn()
  const categories = useCategoryTabs(home, chosen)
  await categories.load()
  categories.choose(2)

  apiaxios.mockResolvedValue(answer(2, 3))
  await categories.load()
  // The tab with ID 2 moved from index 2 to 1, so the index has to follow the ID.
  expect([categories.index, categories.current.ID]).toEqual([1, 2])

  apiaxios.mockResolvedValue(answer(3))
  await categories.load()
  expect(categories.current).toEqual(home.first)
  expect(chosen).toHaveBeenLastCalledWith(home.first)
})

test('a mall of its own answers the categories and has its own list of goods', async () => {
  const load = vi.fn(async () => answer(4) as Awaited<ReturnType<NonNullable<CategoryHost['load']>>>)
  const host: CategoryHost = {
    ...otherHome,
    load,
    recommended: load,
    goodsPath: '/pages/goods/goods-list/shopgoods-list',
    goodsQuery: { shopid: 3 },
  }
  const categories = useCategoryTabs(host, () => {})
  await categories.load()
  expect(categories.tabs.map(({ ID }) => ID)).toEqual([0, 4])

  // The first tab has ID 0, so `parentId` 7 steps in as `fid`; that happens only because the host
  // names a `goodsPath`.
  categories.openGoods({ ID: 9, name: '', parentId: 7 })
  expect(open).toHaveBeenLastCalledWith(host.goodsPath, { shopid: 3, fid: 7, sid: 9 })
})
