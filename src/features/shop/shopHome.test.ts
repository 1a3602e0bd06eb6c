import { beforeEach, expect, test, vi } from 'vitest'
import { apiaxios, apiaxios2, type Reply } from '@/common/request'
import { shown } from '@/runtime/feedback'
import { open } from '@/runtime/stack'
import { openShopHome } from './openShopHome'
import { type HomeRule, sharedShopHome, shopHomes } from './shopHome'

vi.mock('@/common/request')
vi.mock('@/runtime/stack', () => ({ topPage: () => 'here', open: vi.fn(), layers: [] }))

const refused = { ok: false, why: 'refused', msg: '' } as const

interface Kind {
  edition?: object | null
  shop?: object
  decoration?: object
  parts?: object[] | null
}

function serve({ edition, shop, decoration, parts = null }: Kind) {
  const answers: Record<string, object> = {
    '/home_pagex/findHomePageX': { reedition: edition },
    '/shop/findShop': { reshop: shop },
    '/shop_decoration/getLastUpLoad': { redecora: decoration },
  }
  vi.mocked(apiaxios).mockImplementation(async ({ url }) => ({ ok: true, data: answers[url] }))
  vi.mocked(apiaxios2).mockResolvedValue({ ok: true, data: { List: parts } })
}
beforeEach(() => vi.clearAllMocks())

const flagship = { shop_type: 2, store_type: 4 }
const enterprise = { shop_type: 2, store_type: 5 }
const personal = { shop_type: '1', store_type: '4' }
const plain = { shop_use: false, app_use: true }
const inUse = { ID: 3, is_use: 1 }

type Home = keyof typeof shopHomes | undefined
const rules = ['edition', 'own', 'type', 'decoration'] as const

test.each<[Kind, ...Home[]]>([
  [{ shop: flagship }, 'edition', 'edition', 'flagship', 'goods'],
  [{ edition: null, shop: personal }, 'edition', 'edition', 'standard', 'goods'],
  [
    { edition: { shop_use: 1 }, shop: enterprise, parts: [] },
    'edition',
    'edition',
    'standard',
    'flagshipOrDecorated',
  ],
  [
    { edition: plain, shop: flagship, decoration: inUse },
    'flagship',
    'flagship',
    'flagship',
    'flagshipOrDecorated',
  ],
  [{ edition: plain, shop: enterprise }, 'standard', 'standard', 'standard', 'goods'],
  [
    { edition: plain, shop: personal, decoration: { ID: 3, is_use: false }, parts: [{ types: '4' }] },
    ...['standard', 'standard', 'standard', 'flagshipOrDecorated'].map(home => home as Home),
  ],
  [{ edition: plain, decoration: { ID: 0, is_use: 1 } }, undefined, 'standard', undefined, 'goods'],
])(
  '%# %o opens at %s, as one’s own at %s, by its type at %s, by its decoration at %s',
  async (kind, ...homes) => {
    serve(kind)
    for (const by of rules) await openShopHome(9, by)
    const expected = homes.flatMap(home => (home ? [shopHomes[home](9)] : []))
    expect(vi.mocked(open).mock.calls).toEqual(expected.map(({ path, query }) => [path, query]))
  },
)

test.each([
  ['true', 'flagshipOrDecorated'],
  ['TRUE', 'goods'],
  ['1', 'goods'],
  [undefined, 'goods'],
] as const)('a link that says diy=%s leads to the %s home', (diy, home) => {
  expect(sharedShopHome(9, diy)).toEqual(shopHomes[home](9))
})

test('a refusal opens nothing, and two taps open one home', async () => {
  vi.mocked(apiaxios).mockResolvedValue(refused)
  for (const by of rules) await openShopHome(9, by as HomeRule)
  expect(open).not.toHaveBeenCalled()

  serve({})
  await Promise.all([openShopHome(9), openShopHome(9)])
  expect(open).toHaveBeenCalledTimes(1)
})

const found = { ok: true, data: { reedition: null } } as const

test.each([
  ['the first search', [[0, found]]],
  ['the second search', [[1, found]]],
  [
    'the first search after the second was refused',
    [
      [1, refused],
      [0, found],
    ],
  ],
] as const)('a shop that is tapped again opens once, by %s', async (_, replies) => {
  vi.useFakeTimers()
  const answers: ((reply: Reply<unknown>) => void)[] = []
  vi.mocked(apiaxios).mockImplementation(() => new Promise(resolve => answers.push(resolve)))
  const taps = [openShopHome(9), openShopHome(9)]
  vi.advanceTimersByTime(400)
  expect(shown.loading).toBeDefined()
  for (const [search, reply] of replies) {
    answers[search](reply)
    await taps[search]
  }
  expect([vi.mocked(open).mock.calls.length, shown.loading]).toEqual([1, undefined])
  for (const answer of answers) answer(found)
  await Promise.all(taps)
  vi.useRealTimers()
  expect(open).toHaveBeenCalledTimes(1)
})

test('the shop that was tapped last opens and ends the waiting, however slow another one is', async () => {
  vi.useFakeTimers()
  serve({ edition: null })
  const answer = vi.mocked(apiaxios).getMockImplementation()!
  let release = () => {}
  const late = new Promise<void>(resolve => (release = resolve))
  vi.mocked(apiaxios).mockImplementationOnce(options => late.then(() => answer(options)))
  const slow = openShopHome(8)
  vi.advanceTimersByTime(400)
  expect(shown.loading).toBeDefined()
  await openShopHome(9)
  vi.advanceTimersByTime(5000)
  expect(shown.loading).toBeUndefined()
  release()
  await slow
  vi.useRealTimers()
  const { path, query } = shopHomes.edition(9)
  expect(vi.mocked(open).mock.calls).toEqual([[path, query]])
})
