/*
 * Drives the cart page as a buyer would and compares what it shows with the goods, prices and
 * stock in the mall's store. A test signs in, alters the store where needed, and puts lines
 * straight into the browser's record with openCart. From there one path leads on to order
 * confirmation, another meets a lost request and sold-out goods, and a shop account is turned
 * away.
 */
import type { Locator, Page } from '@playwright/test'
import { lineOf, openCart } from './cartLines'
import { expect, test } from './mall'
import { loseRequest } from './network'
import { button, openOnTop, sessionRecord } from './phone'

const rows = (page: Page) => page.getByRole('listitem')
const row = (page: Page, name: string) => rows(page).filter({ hasText: name })

/**
 * Plays a drag of 100 pixels to the left, from 300 to 200 at a constant height. Each event is
 * awaited, so the row gets them in the order of a real touch.
 */
async function swipeLeft(on: Locator) {
  const touch = (type: string, clientX: number) =>
    on.dispatchEvent(type, { touches: [{ identifier: 0, clientX, clientY: 300 }] })
  await touch('touchstart', 300)
  await touch('touchmove', 280)
  await touch('touchmove', 200)
  await touch('touchend', 200)
}

test('of goods of two shops in the cart one is changed, one removed, the rest goes on to be ordered', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  // Takes the first item of each shop. findIndex searches the unfiltered list, so a shop whose
  // first item is a service yields nothing, even if goods follow it.
  const [first, second] = mall.store.goods
    .all()
    .filter(
      (item, index, all) => !item.is_serve && all.findIndex(({ ShopID }) => ShopID === item.ShopID) === index,
    )
  const [kept, removed] = [first, second].map(({ ID }) => lineOf(mall, ID * 10))
  expect(kept.shopID).not.toBe(removed.shopID)
  // The line was built before this update, so the total further down has to follow the store: 2 ×
  // 12.50 = 25.00.
  mall.store.skus.update(kept.id, { price: 1250, Stock: 3 })
  await openCart(page, [kept, { ...removed, selected: true }])

  await expect(page.getByText('全部 2')).toBeVisible()
  await expect(button(page, '结算(1)')).toBeVisible()
  await page.getByRole('checkbox', { name: '全选' }).click()
  await expect(button(page, '结算(2)')).toBeVisible()

  const quantity = row(page, kept.name).getByRole('textbox', { name: '数量' })
  await quantity.fill('9')
  await expect(row(page, kept.name)).toContainText('仅剩3件')
  await quantity.blur()
  await expect(quantity).toHaveValue('3')
  await expect(row(page, kept.name).getByRole('button', { name: '增加' })).toBeDisabled()
  // The 9 was cut to the stock of 3, so one step down leaves the 2 that the order must carry.
  await row(page, kept.name).getByRole('button', { name: '减少' }).click()

  await row(page, kept.name).getByRole('button', { name: /备注/ }).click()
  const note = page.getByRole('textbox', { name: '备注' })
  // One character over the limit: the refusal must leave the typed text in place.
  await note.fill('字'.repeat(256))
  await button(page, '确定').click()
  await expect(page.getByRole('alert')).toHaveText('文字长度不能超过255')
  await expect(note).toHaveValue('字'.repeat(256))
  await note.fill(' 放门口 ')
  await button(page, '确定').click()
  await expect(row(page, kept.name)).toContainText('放门口')

  const bin = row(page, removed.name).getByRole('button', { name: /^删除/ })
  await expect(bin).not.toBeInViewport()
  await swipeLeft(row(page, removed.name))
  await bin.click()
  await expect(rows(page)).toHaveCount(1)
  await expect(page.getByText('合计:￥25.00')).toBeVisible()

  await button(page, '结算(1)').click()
  await expect(page).toHaveURL(/order\/confirmation$/)
  const line = { id: kept.id, number: 2, price: 1250, buyer_comments: '放门口', selected: true }
  expect(await sessionRecord(page)).toMatchObject({ buylist: [line], cartlist: [line] })
})

test('what is sold out cannot be ordered; without a connection the cart still counts', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const [first, second] = mall.store.skus.all()
  mall.store.skus.update(first.ID, { Stock: 0 })
  // With this request lost, the total rests on the lines' own prices, 2 × 5.00 = 10.00, the
  // sold-out one included. Only the second opening marks it and lowers the count to 1.
  await loseRequest(page, '/getSkuList')
  const spec = '深空灰加绒加厚款（建议体重115-130斤）,XL'
  const lines = [first, second].map(({ ID }) => lineOf(mall, ID, { selected: true, price: 500, spec }))
  await openCart(page, lines)
  await expect(page.getByText('合计:￥10.00')).toBeVisible()

  await page.goBack()
  await openOnTop(page, '/pages/goods/cart/cart')
  // It stands behind the whole name.
  await expect(rows(page).first().getByText('已售罄')).toBeInViewport()
  await expect(button(page, '结算(1)')).toBeVisible()
  await button(page, '删除').click()
  await expect(button(page, '结算(0)')).toBeVisible()
  await button(page, '结算(0)').click()
  await expect(page.getByRole('alert')).toHaveText('请选择一件商品结算')
})

test('a shop has no cart', async ({ page, signIn }) => {
  await signIn('owner01')
  await page.goto('/#/pages/goods/cart/cart')
  await expect(page.getByRole('alert')).toHaveText('商家无权限')
  await expect(button(page, '结算(0)')).toBeHidden()
})
