import { expect, test } from 'vitest'
import { createOrderBody, type Purchase } from './body'

const address = {
  ID: 3,
  name: '小满',
  address_mobile: '13800000001',
  formattedAddress: '浙江省 杭州市 西湖区',
  address: '文三路 1 号',
}
const plain: Purchase = {
  goods: { ID: 1001, ShopID: 301, service: '1', supplierID: 6 },
  sku: { ID: 7, skuName: '红色,大', price: 2000, purchase_price: 900 },
  quantity: 2,
  buyer: { ID: 5, shop_id: 301 },
  address,
}
const reduced: Purchase = {
  ...plain,
  freight: 800,
  coupon: { ID: 4, denomination: 500, money_door: 3000 },
  points: 300,
  ownPoints: 1000,
  pointsRule: { integral_id: 9, max_value: 200, remaining: 5 },
  redQuota: { ID: 11, available_denominations: 100 },
  redPacket: { balance: 250 },
}

test('the goods page orders with all reductions', () => {
  expect(createOrderBody('goods', reduced)).toEqual({
    ShopID: 301,
    GoodsID: 1001,
    SkuID: 7,
    GoodsService: '1',
    UserID: 5,
    total: 2,
    sku_name: '红色,大',
    user_shop_id: 301,
    address_id: 3,
    mobile: '13800000001',
    realName: '小满',
    address: '浙江省 杭州市 西湖区 文三路 1 号',
    purchase_price: 900,
    is_chain_goods: 0,
    chain_id: 0,
    share_user_id: 0,
    supplier_id: 6,
    price: 2000,
    freight: 800,
    coupon_id: 4,
    use_coupon_money: 3500,
    integral_number: 300,
    integral_id: 9,
    use_integral_money: 3700,
    red_number: 100,
    red: 11,
    real_money: 3200,
  })
})

test('the cart orders a line with its note', () => {
  const body = createOrderBody('cart', { ...plain, comments: '放门口', buyer: { ID: 5, shop_id: 0 } })
  expect(body).toMatchObject({ buyer_comments: '放门口', user_shop_id: 224, sec_level_id: 0, price: 2000 })
  expect(Object.keys(body)).toHaveLength(19)
})

test.each([
  ['深空灰加绒加厚款（建议体重115-130斤）,XL', '深空灰加绒加厚款（建议体重115-,XL'],
  ['深空灰加绒加厚款（建议体重115-130斤）,XL,短款', '深空灰加绒加厚款（建议体重1,XL,短款'],
  ['深空灰加绒加厚款（建议体重115-130斤）,', '深空灰加绒加厚款（建议体重115-130'],
  ['深空灰加绒加厚款（建议体重115-130斤）', '深空灰加绒加厚款（建议体重115-130'],
  ['深空灰加绒加厚款加长保暖连帽衫🍊🍋🍏,XL', '深空灰加绒加厚款加长保暖连帽衫🍊🍋,XL'],
  ['加绒深灰,XL（建议体重115-130斤）', '加绒深,XL（建议体重115-130斤）'],
  ['深空灰加绒加厚款,XL（建议体重115-130斤，身高170）', ',XL（建议体重115-130斤，身高1'],
  ['燕麦色,', '燕麦色,'],
])('of the specification "%s" an order takes "%s"', (skuName, taken) => {
  const body = createOrderBody('goods', { ...plain, sku: { ...plain.sku, skuName } })
  expect(body.sku_name).toBe(taken)
})

test('each page and kind of goods has its own fields', () => {
  const special = { ...reduced, goods: { ...plain.goods, is_serve: 1, document_url: 'https://a.test/b.pdf' } }
  const document = createOrderBody('goods', { ...special, address: undefined, isFast: true, chainKey: 8 })
  expect(document).toMatchObject({ address_id: 0, mobile: 0, realName: '', address: '', dispatch_id: 0 })
  expect(document).toMatchObject({ document_url: 'https://a.test/b.pdf', is_fast: true, chain_key_id: 8 })

  const older = createOrderBody('olderGoods', { ...special, isFast: true, chainKey: 8 })
  for (const field of ['document_url', 'is_fast', 'chain_key_id', 'red', 'red_number'])
    expect(older).not.toHaveProperty(field)
})

test('goods sold through another shop name their own as the supplier', () => {
  const through = (sellingShop: number) => createOrderBody('goods', { ...plain, sellingShop })
  expect(through(305)).toMatchObject({ ShopID: 305, supplier_id: 301 })
  expect(through(301)).toMatchObject({ ShopID: 301, supplier_id: 6 })
})

test('an empty red packet uses no quota', () => {
  const body = createOrderBody('goods', { ...reduced, redPacket: { balance: 0 } })
  expect(body.red_number).toBe(0)
  expect(body).not.toHaveProperty('red')
})
