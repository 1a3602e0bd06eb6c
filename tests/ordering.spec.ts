/*
 * Follows an order from a ticked cart to payment against a running mall, checking the phone's
 * screens and the mall's own store side by side. linesOfTwoShops prepares the goods; the tests
 * then check out, submit and either pay or run into trouble on the way. The order records are
 * objects of the mall's store, so a test can hold on to them and watch their state change. Prices
 * and freight are set before the cart opens, because the expected sums are worked out from them.
 */
import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { stateOf } from '../src/features/order/records'
import { lineOf, openCart } from './cartLines'
import { expect, test } from './mall'
import { loseAnswer } from './network'
import { decide, goPay } from './payment'
import { button, sessionRecord } from './phone'

const paymentPage = /\/pages\/pay\/payment\/payment\?orderid=/

/** Ticked lines of goods from two shops, 12.50 a piece. */
function linesOfTwoShops(mall: Mall) {
  const { store } = mall
  return [301, 308].map((shop, index) => {
    const sellable = store.goods
      .all()
      .filter(
        ({ ShopID, status, isOnSale, is_serve }) => ShopID === shop && status === 2 && isOnSale && !is_serve,
      )
    const sku = store.skus
      .all()
      .find(({ goodsID, Stock }) => Stock > 5 && sellable.some(({ ID }) => ID === goodsID))!
    sku.price = 1250
    // Freight is index * 600: 0 for the first shop and 600 for the second, shown as free and as
    // ￥6.00. With two pieces at 12.50 in each line, checkout must come to 25.00 + 25.00 + 6.00 =
    // 56.00.
    store.goods.update(sku.goodsID, { freight: index * 600 })
    return lineOf(mall, sku.ID, { selected: true, number: 2, buyer_comments: `备注${shop}` })
  })
}
const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

test.beforeEach(({ signIn }) => signIn('buyer01'))

test('goods of two shops go from the cart to another address, are paid, and both shops hear of it', async ({
  page,
  mall,
}) => {
  const lines = linesOfTwoShops(mall)
  // Stock is noted as plain numbers before checkout, because the store's records change once the
  // order is made.
  const stock = lines.map(({ id }) => mall.store.skus.find(id)!.Stock)
  const before = mall.store.orders.all().length
  await openCart(page, lines)
  await button(page, '结算(2)').click()
  await expect(page.getByText('合计:￥56.00')).toBeVisible()
  await expect(row(page, lines[0].name)).toContainText('免运费')
  await expect(row(page, lines[1].name)).toContainText('运费￥6.00')
  await page.getByRole('button', { name: /小满/ }).click()
  await page.getByRole('button', { name: /南山路18号/ }).click()
  await button(page, '提交订单').dblclick()

  await expect(page).toHaveURL(paymentPage)
  expect(await sessionRecord(page)).toMatchObject({ cartlist: [] })
  // New orders are appended, so whatever stands after the earlier count was made here. Two of them
  // after a double click means that the second click ordered nothing more.
  const orders = mall.store.orders.all().slice(before)
  expect(orders).toHaveLength(2)
  for (const [index, sum] of ['25.00', '31.00'].entries()) {
    // The payment page takes the orders one after the other: 25.00 without freight, then 25.00 +
    // 6.00 = 31.00. Polling until one more order is paid keeps the second payment from starting
    // too early.
    await decide(await goPay(page), `支付 ¥${sum}`)
    await expect.poll(() => orders.filter(order => stateOf(order) === 'paid')).toHaveLength(index + 1)
  }
  await expect(page.getByText('支付金额:56.00元')).toBeVisible()

  for (const [index, line] of lines.entries()) {
    const order = orders.find(({ SkuID }) => SkuID === line.id)!
    expect(order).toMatchObject({
      buyer_comments: line.buyer_comments,
      address: expect.stringContaining('南山路18号'),
    })
    expect(mall.store.skus.find(line.id)!.Stock).toBe(stock[index] - 2)
    expect(mall.store.serviceNotices.all()).toContainEqual(
      expect.objectContaining({
        userType: 2,
        userId: line.shopID,
        payload: JSON.stringify({ orderStatus: 0, orderId: order.ID }),
      }),
    )
  }
})

test('what can be ordered is, once; the rest stays, says why, and can be ordered later', async ({
  page,
  mall,
}) => {
  const [first, second] = linesOfTwoShops(mall)
  const before = mall.store.orders.all().length
  await openCart(page, [first, second])
  await button(page, '结算(2)').click()
  // The price changes behind the open checkout page, which still shows 12.50. The second line must
  // be refused while the first is ordered.
  mall.store.skus.update(second.id, { price: 1300 })
  await button(page, '提交订单').click()
  await expect(row(page, first.name)).toContainText('已下单，待支付')
  await expect(row(page, second.name)).toContainText('商品价格已变为￥13.00，请重新确认')
  await expect(row(page, second.name)).toContainText('单价:13.00元')
  expect(await sessionRecord(page)).toMatchObject({ cartlist: [{ id: second.id }] })

  // The order is made, but neither its answer nor this page survives.
  await loseAnswer(page, '/createOrder', 2)
  await button(page, '提交订单').click()
  await expect(row(page, second.name)).toContainText('创建订单出错')
  await page.reload()
  await button(page, '提交订单').click()
  await expect(page).toHaveURL(paymentPage)
  // The second line was submitted again after its answers were lost, yet it counts once: one order
  // from the first submit and one from the later ones make before + 2.
  expect(mall.store.orders.all()).toHaveLength(before + 2)
  await expect(page.getByRole('region', { name: '果然鲜生' })).toContainText('12.50')
  await expect(page.getByRole('region', { name: '木棉服饰' })).toContainText('13.00')
})
