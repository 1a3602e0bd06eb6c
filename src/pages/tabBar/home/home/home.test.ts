// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import { settings } from '@/store/settings'
import { activityColumns, activityTarget, type HomeActivity } from './activities'
import { getchainimg, getintegralimg } from './marketing'
import { likeIds } from './useGoodsFeed'

// openMarket replaces the global fetch, which must not reach the next test.
afterEach(() => vi.unstubAllGlobals())

const landing = '/pages/tabBar/home/activitypage'
const activity = (fields: Partial<HomeActivity>): HomeActivity => ({
  ID: 7,
  number_of_rows: 1,
  corresponding_img: '/a.svg',
  recommended_activities: '百元好物',
  jump_url: landing,
  jump_type: 3,
  goods_first_id: 12,
  gif: '',
  ...fields,
})

test('three upper and seven lower activities make seven columns; incomplete ones are left out', () => {
  // Three rows say 1 and seven say 2; the last says 3, which matches neither place and so adds no
  // column.
  const rows = [1, 1, 1, 2, 2, 2, 2, 2, 2, 2, 3].map(number_of_rows => activity({ number_of_rows }))
  const columns = activityColumns([...rows, activity({ corresponding_img: '' }), activity({ jump_url: '' })])
  expect(columns.map(({ upper, lower }) => [upper, lower].filter(Boolean).length)).toEqual([
    2, 2, 2, 1, 1, 1, 1,
  ])
  // Both incomplete activities carry the default row number 1. Were they let through, they would
  // stand here as the fourth and fifth upper ones.
  expect(columns[3].upper).toBeUndefined()
})

test.each<[Partial<HomeActivity>, { path: string; parameters?: object }]>([
  [{}, { path: landing, parameters: { activity: 3, sty: 7, first_id: 12 } }],
  [{ jump_type: 2 }, { path: landing, parameters: { activity: 2, sty: 7, first_id: undefined } }],
  [
    { jump_url: landing.slice(1), jump_type: 1 },
    { path: landing, parameters: { activity: 1, sty: 7 } },
  ],
  [{ jump_url: `${settings.webOrigin}/#/pages/search/search` }, { path: '/pages/search/search' }],
  [{ jump_url: 'https://elsewhere.example/' }, { path: 'https://elsewhere.example/' }],
  [
    { jump_url: `${settings.webOrigin}/#${landing}` },
    { path: landing, parameters: { activity: 3, sty: 7, first_id: 12 } },
  ],
  [{ jump_url: '/pages/grid/grid?id=3' }, { path: '/pages/grid/grid?id=3' }],
])('an activity with %o leads to its page', (fields, target) => {
  // An undefined first_id equals a missing one here, which is why the case of type 1 can leave it
  // out.
  expect(activityTarget(activity(fields))).toEqual(target)
})

test.each([
  [[4], '4,4,4'],
  [[4, 9], '4,9,9'],
  [[4, 9, 2], '4,9,2'],
])('similar goods are looked for by three: %o', (ids, asked) => expect(likeIds(ids)).toBe(asked))

/** A market that has `picks` of the operator's choice and any number of other goods. */
function openMarket(picks: number) {
  // Filled while the requests run, so callers read it after they have awaited the answer. Its
  // order shows that the other goods are asked for after the picks.
  const asked: string[] = []
  vi.stubGlobal('fetch', async (address: string) => {
    const { pathname, searchParams } = new URL(address)
    const path = pathname.split('/').at(-1)!
    const pageSize = Number(searchParams.get('pageSize'))
    asked.push(`${path} ${pageSize}`)
    // The picks ignore the page size, while other lists are as long as asked. Each row has the
    // fields of both kinds, so one shape serves every path, and the prefix of a picture tells
    // which request it came from.
    const list = Array.from({ length: path === 'getGoodsListTypeList' ? picks : pageSize }, (_, ID) => ({
      ID,
      GoodsBannerImgs: `pick${ID}.svg,b.svg`,
      goods_id: ID + 100,
      goods_img: `more${ID}.svg,b.svg`,
    }))
    return new Response(JSON.stringify({ ErrorCode: 0, Data: { list } }))
  })
  return asked
}

test.each([
  [1, ['getGoodsListTypeList 2', 'getchaingoodslist 1'], ['pick0.svg', 'more0.svg']],
  [2, ['getGoodsListTypeList 2'], ['pick0.svg', 'pick1.svg']],
])('chain goods: %i picks are filled up to two', async (picks, requests, pictures) => {
  const asked = openMarket(picks)
  // With one pick, 2 - 1 = 1 is missing and the second request asks for just that; with two there
  // is no second request.
  expect((await getchainimg())?.map(goods => goods.picture)).toEqual(pictures)
  expect(asked).toEqual(requests)
})

test('points goods are filled up to five pictures', async () => {
  // Three picks leave 5 - 3 = 2 to ask for.
  const asked = openMarket(3)
  expect(await getintegralimg()).toHaveLength(5)
  expect(asked).toEqual(['getGoodsListTypeList 5', 'getIntegralGoodsList 2'])
})
