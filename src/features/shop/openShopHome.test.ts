import { beforeEach, expect, test, vi } from 'vitest'
import { apiaxios } from '@/common/request'
import { open } from '@/runtime/stack'
import { openShopHome } from './openShopHome'

vi.mock('@/common/request')
vi.mock('@/runtime/stack', () => ({ topPage: () => 'here', open: vi.fn() }))

const refused = { ok: false, why: 'refused', msg: '' } as const

function serve(edition: object | undefined, shop?: object) {
  vi.mocked(apiaxios).mockImplementation(async ({ url }) =>
    url === '/shop/findShop'
      ? shop
        ? { ok: true, data: { reshop: shop } }
        : refused
      : { ok: true, data: { reedition: edition } },
  )
}
beforeEach(() => vi.clearAllMocks())

const own = ['/pages/shop/shophome/apphome', { id: 9, shopcss: true }]
const flagship = ['/pages/shop/shophome/jingdongs', { shopid: 9, flagship: true }]
const standard = ['/pages/shop/shophome/samehome', { shopid: 9 }]

test.each([
  { edition: undefined, shop: { shop_type: 2, store_type: 4 }, home: own },
  { edition: { shop_use: true }, shop: undefined, home: own },
  { edition: { shop_use: false }, shop: { shop_type: 2, store_type: 4 }, home: flagship },
  { edition: { shop_use: 0 }, shop: { shop_type: 2, store_type: 5 }, home: standard },
  { edition: { shop_use: false }, shop: { shop_type: 1, store_type: 4 }, home: standard },
  { edition: { shop_use: false }, shop: undefined, home: undefined },
])('a shop with edition $edition and record $shop opens at $home', async ({ edition, shop, home }) => {
  serve(edition, shop)
  await openShopHome(9)
  expect(vi.mocked(open).mock.calls).toEqual(home ? [home] : [])
})

test('a refusal opens nothing, and two taps open one home', async () => {
  vi.mocked(apiaxios).mockResolvedValue(refused)
  await openShopHome(9)
  expect(open).not.toHaveBeenCalled()

  serve(undefined)
  await Promise.all([openShopHome(9), openShopHome(9)])
  expect(open).toHaveBeenCalledTimes(1)
})
