/*
 * Asks the storefront's addresses through a test mall and checks the replies against its store and
 * seeds. One mall serves all the tests and is closed after the last. The tests only read, so their
 * order doesn't matter.
 */
import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

const { ask, store, close } = testMall()
afterAll(close)

const get = async (path: string, query: object = {}) => ask('GET', `/api${path}`, query)

test('a shop sorts all that it sends into its own categories, down to the fourth level', async () => {
  // What should be on offer, spelled out here rather than taken from `isOnOffer`, so that the
  // routes are measured against something of their own.
  const own = store.goods
    .all()
    .filter(item => item.ShopID === 301 && item.status === 2 && item.isOnSale && !item.is_serve)
  const children = async (path: object) =>
    (await get('/goods_categories/getNextCategories', { shop_id: 301, ...path })).data.recategories
  const goodsOf = async (path: object) =>
    (await get('/goods_categories/getShopCategoriesGoods', { shop_id: 301, ...path })).data.list

  const tops: { cateGoryID: number }[] = await children({})
  const held = await Promise.all(tops.map(({ cateGoryID }) => goodsOf({ first_id: cateGoryID })))
  // Goods that stood in no top category would make this sum fall short.
  expect(held.flat()).toHaveLength(own.length)

  const path: Record<string, number> = {}
  let above = own.length
  for (const [level, name] of ['时令水果', '柑橘橙柚', '赣南脐橙', '10斤装'].entries()) {
    // `path` starts empty, which asks for the top categories. Each round adds one id, so the next
    // asks for the children of the category just found.
    const rows: { cateGoryID: number; cate_gory_name: string }[] = await children(path)
    path[['first_id', 'second_id', 'third_id', 'fourth_id'][level]] = rows.find(
      row => row.cate_gory_name === name,
    )!.cateGoryID
    const { length } = await goodsOf(path)
    expect(length).toBeGreaterThan(0)
    // Strictly fewer at each level: if a level's id were ignored, the count would stay the same
    // and fail here.
    expect(length).toBeLessThan(above)
    above = length
  }
})

test('a shop is shown its own records alone, and one that is unknown is refused', async () => {
  const { data } = await get('/shop_banner/getShopBannerList', { ShopID: 305, StatusIsNotNull: true })
  expect(new Set(data.list.map((row: { shop_id: number }) => row.shop_id))).toEqual(new Set([305]))
  expect((await get('/home_pagex/findHomePageX', { shop_id: 999 })).msg).toBe('店铺不存在')
  // Only shop 301 is seeded with single parts, so 305 gets null.
  expect(await ask('POST', '/mq/user/getDiyList?shop_id=305')).toMatchObject({ Data: { List: null } })
})

test.each([
  '/shop/getShopSoldTotal',
  '/shop/getShopChainGoods',
  '/shop_banner/getShopBannerList',
  '/shop_decoration/getLastUpLoad',
  '/super_diy/getSuper_diyList',
  '/home_navigation_categories/getGetHomeNavigationCategoriesByIDs',
  '/categories/getCategoriesByIDs',
  '/categories/getShopNextCategories',
  '/shop_goods/getGoodListsX',
  '/goods_categories/getNextCategories',
  '/goods_categories/getShopCategoriesGoods',
])('%s answers odd questions', async path => {
  // Blank, not a number, negative, too large for a finite number, and a list where one value is
  // expected.
  for (const odd of ['', 'x', '-1', '1e999', '1,2']) {
    const fields = ['ID', 'ids', 'shop_id', 'shop_ID', 'ShopID', 'first_id', 'page']
    const reply = await get(path, Object.fromEntries(fields.map(field => [field, odd])))
    // A refusal is a fair answer too; only this phrase must not appear.
    expect(reply.msg).not.toContain('开小差')
  }
})
