/*
 * Buys goods while the requests beside the order itself fail or lag, and checks that buyer and
 * sharer still get what is due to them. Two helpers prepare a shared item and place the order. The
 * tests first lose or hold back answers, then act on the page and compare what it shows with the
 * rows in `mall.store`. Each fault has to be in place before the page asks, or the request would
 * pass untouched.
 */
import type { Page } from '@playwright/test'
import { claimCoupon } from '../mall/areas/coupon/coupons'
import type { Mall } from '../mall/mall'
import { expect, test } from './mall'
import { delayAnswer, loseRequest } from './network'
import { decide, goPay } from './payment'
import { button } from './phone'

/** `buyer01`, and somebody who is in no chain yet. */
const [sharer, newcomer] = [5, 7]

/**
 * Ends with the tap on 立即支付 and does not wait for the payment page, so that a caller can still
 * look at the sheet while answers are held back.
 */
async function order(page: Page, address: string) {
  await page.goto(address)
  await page.getByRole('button', { name: /直接购买/ }).click()
  await page.getByRole('button', { name: /^立即支付/ }).click()
}

/**
 * Gives the newcomer a default address to send to, and returns the link as the sharer would pass
 * it on, with `userid=5` and chain 1 in it.
 */
function sharedGoods({ store }: Mall) {
  store.addresses.create({
    uid: newcomer,
    alias: '',
    name: '阿山',
    address_mobile: '13800000009',
    formattedCode: '10,0,2',
    formattedAddress: '浙江省 杭州市 西湖区',
    address: '龙井路8号',
    isDefault: true,
  })
  // Goods that the newcomer supplies are passed over, so that nobody here buys from themselves.
  const isOther = (id: number) => store.goods.find(id)!.supplierID !== newcomer
  const { goods_id } = store.chainGoods.all().find(row => row.chain_id === 1 && isOther(row.goods_id))!
  return `/#/pages/goods/goods?id=${goods_id}&shopid=301&userid=${sharer}&chainid=1&chainkeyid=1`
}

const credited = ['/getgoodschain', '/createinvite']

for (const trouble of ['lost', 'late'] as const)
  test(`whoever has shared an item earns from it, also when the answers about them are ${trouble}`, async ({
    page,
    mall,
    signIn,
  }) => {
    const address = sharedGoods(mall)
    await signIn('supplier01')
    if (trouble === 'lost') {
      // Also when they are asked for again.
      for (const endpoint of credited) await loseRequest(page, endpoint, 2)
      await order(page, address)
    } else {
      // `delayAnswer` gives back a function that lets the held answer go. Until both have been
      // called, the button must read 正在提交… and the order must wait for them.
      const arrivals = await Promise.all(credited.map(endpoint => delayAnswer(page, endpoint)))
      await order(page, address)
      await expect(button(page, '正在提交…')).toBeVisible()
      arrivals.forEach(arrive => arrive())
    }
    await expect(page).toHaveURL(/payment\?orderid=/)
    await decide(await goPay(page), /^支付 ¥/)
    const { ID } = mall.store.orders.all().at(-1)!
    // Polled, because the earning may be written only after the payment is decided. Other rows may
    // stand beside the sharer's.
    await expect
      .poll(() => mall.store.chainEarnings.all().filter(({ order_id }) => order_id === ID))
      .toContainEqual(expect.objectContaining({ user_id: sharer, level: 1 }))
  })

test('a coupon and a red packet come off the price, though the answers about them were lost', async ({
  page,
  mall,
  signIn,
}) => {
  const { store } = mall
  const hoodie = 1024
  await signIn('buyer01')
  const coupon = store.coupons
    .all()
    .find(({ able_goods_id, denomination }) => able_goods_id === hoodie && denomination === 400)!
  claimCoupon(mall, sharer, coupon.ID)
  const packet = store.redPackets.all().find(({ goods_id }) => goods_id === hoodie)!
  store.redHoldings.create({ user_id: sharer, coupon_id: packet.ID, balance: 300 })

  for (const lost of [
    'CouponProcessLists',
    'UserGoodsCoupon',
    'CouponByGoodsID',
    'UserCoupon',
    'CouponSkuList',
  ])
    await loseRequest(page, `/get${lost}`)
  await page.goto(`/#/pages/goods/goods?id=${hoodie}&usecoupon=${coupon.ID}`)
  await page.getByRole('button', { name: /直接购买/ }).click()
  await button(page, '立即支付￥131.90').click()
  await expect(page).toHaveURL(/payment\?orderid=/)
  // The order counts in hundredths: 13_190 is the ￥131.90 on the button, which is 13_890 less 400
  // for the coupon and 300 for the packet.
  expect(store.orders.all().at(-1)).toMatchObject({ denomination: 400, red_number: 300, totalFee: 13_190 })

  // The coupon is free again, and is what the buyer has come with.
  await button(page, '取消订单').click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确[定认]/ })
    .click()
  await expect(button(page, '立即支付￥131.90')).toBeVisible()
})

test('what makes goods cheaper is offered once it can be read', async ({ page, signIn }) => {
  await signIn('buyer01')
  // Three losses keep the failure on the screen until the tap on 点此重试, whose request then gets
  // through.
  await loseRequest(page, '/getCouponProcessLists', 3)
  await page.goto('/#/pages/goods/goods?id=1024')
  await page.getByRole('button', { name: /直接购买/ }).click()
  const sheet = page.getByRole('dialog', { name: '确认订单' })
  await expect(sheet.getByText('优惠加载失败')).toBeVisible()
  await sheet.getByRole('button', { name: '点此重试' }).click()
  await expect(sheet.getByRole('button', { name: /^优惠券/ })).toBeVisible()
  await expect(sheet.getByText('优惠加载失败')).toBeHidden()
})
