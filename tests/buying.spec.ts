/*
 * Drives the way from an item to an order: choosing, signing in, discounts, paying, favourites and
 * what else the item's page does. Tests change the store behind an open page, or hold back, lose
 * or refuse an answer, and then check both what the buyer reads and which orders exist. Two
 * promises run through many of them: the price on the button is the one ordered, and a purchase
 * makes one order however its requests fare. The store counts in cents, the pages show yuan.
 * `delayAnswer` returns a function that lets the held answer go, so a test decides what happens in
 * between.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { orderStatus } from '../src/features/order/records'
import { delayAnswer, knowNoKeys, loseAnswer, loseRequest, refuse } from './network'
import { button, openOnTop } from './phone'

/** A hoodie at 138.90 in colours and sizes, with coupons, and with points that its shop counts. */
const hoodie = 1024
const goodsPage = `/#/pages/goods/goods?id=${hoodie}`
const sheet = (page: Page) => page.getByRole('dialog', { name: '确认订单' })
const buy = (page: Page) => page.getByRole('button', { name: /直接购买/ })
/**
 * The amount is part of the name, so finding this button also checks the total. Where the price
 * isn't known, tests look for /^立即支付/ instead.
 */
const pay = (page: Page, yuan: string) => button(page, `立即支付￥${yuan}`)
const toast = (page: Page) => page.getByRole('alert')
/**
 * Ends in `$` so that nothing may follow the number of the order.
 */
const payment = /\/pages\/pay\/payment\/payment\?orderid=\d+$/

test('from a card to an order: specification, new address, coupon and points, right to the cent', async ({
  page,
  mall,
  signIn,
}) => {
  const colour = '燕麦色加绒加厚款（建议体重115-130斤）'
  // Specifications are numbered from ten times the item: 10240 is the first, 雾蓝 M, and 10245 is
  // this one. Its long name also shows that the text is carried whole from the sheet to the order.
  mall.store.skus.update(hoodie * 10 + 5, { price: 14_999, skuName: `${colour},XL` })
  // The threshold of 200 yuan lies between one piece at 149.99 and two at 299.98, so the quantity
  // alone decides whether the coupon fits.
  mall.store.coupons.all().find(({ able_goods_id }) => able_goods_id === hoodie)!.money_door = 20_000
  await signIn('buyer01')
  const { second_id } = mall.store.goods.find(hoodie)!
  await page.goto(`/#/pages/grid/grid?id=${second_id}&title=上装`)
  await page.getByRole('link', { name: '连帽卫衣 落肩款' }).click()
  await page.getByRole('button', { name: /选择颜色,尺码/ }).click()
  await sheet(page)
    .getByRole('radio', { name: `${colour} XL` })
    .click()
  await button(page, '确定').click()
  await expect(page.getByText(`颜色: ${colour} 尺码: XL`)).toBeAttached()
  await button(page, '增加').click()
  await expect(pay(page, '299.98')).toBeVisible()

  await sheet(page)
    .getByRole('button', { name: /文三路/ })
    .click()
  await button(page, '新增地址').click()
  await page.getByLabel('收件人').fill('阿青')
  await page.getByLabel('电话号码').fill('13900000001')
  await page.getByLabel('详细地址').fill('人民路1号')
  await page.getByText('请点击选择地址').click()
  await button(page, '确定').click()
  await button(page, '保存地址').click()
  await page.getByRole('button', { name: /人民路1号/ }).click()
  await expect(sheet(page).getByRole('button', { name: /阿青.*人民路1号/ })).toBeVisible()

  await sheet(page)
    .getByRole('button', { name: /^优惠券/ })
    .click()
  const coupon = page.getByRole('listitem').filter({ hasText: '订单满 200 元' })
  await coupon.getByRole('button', { name: '立即领取' }).click()
  await coupon.getByRole('button', { name: '使用' }).click()
  // 299.98 less the coupon's 4.00.
  await expect(pay(page, '295.98')).toBeVisible()
  // While another quantity is typed, the coupon doesn't fit for a moment.
  const quantity = sheet(page).getByRole('textbox', { name: '数量' })
  // A blank quantity is priced as one piece, 149.99, which is below the threshold. The coupon must
  // be back by itself once 2 is typed.
  await quantity.fill('')
  await expect(pay(page, '149.99')).toBeVisible()
  await quantity.fill('2')
  await expect(pay(page, '295.98')).toBeVisible()

  await sheet(page).getByRole('button', { name: /^积分/ }).click()
  await page.getByLabel('使用积分数量').fill('1234')
  await page.getByRole('dialog', { name: '积分' }).getByRole('button', { name: '完成' }).click()
  // A point is worth a cent, so 1234 points take 12.34 off 295.98 and leave 283.64, stored below
  // as 28_364.
  await pay(page, '283.64').click()

  await expect(page).toHaveURL(payment)
  expect(mall.store.orders.all().at(-1)).toMatchObject({
    SkuName: `${colour},XL`,
    total: 2,
    price: 14_999,
    denomination: 400,
    integral_number: 1234,
    totalFee: 28_364,
    realName: '阿青',
  })
  await page.goBack()
  // The coupon and the points are spent.
  await expect(pay(page, '299.98')).toBeVisible()
})

async function signInToBuy(page: Page) {
  const login = page.getByRole('dialog', { name: '买家登录' })
  await login.getByPlaceholder('请输入账号/手机号').fill('buyer01')
  await login.getByPlaceholder('请输入密码').fill('orange123')
  await login.getByRole('button', { name: '登 录' }).click()
}

/**
 * One form serves for signing in and registering. The code is typed only after the page has said
 * that one is valid, so the request for it has been answered by then.
 */
async function registerToBuy(page: Page) {
  await page.getByRole('tab', { name: '手机注册登录' }).click()
  await page.getByPlaceholder('手机号').fill('13912345678')
  await button(page, '获取验证码').click()
  await expect(page.getByText('5分钟内有效').first()).toBeVisible()
  await page.getByPlaceholder('验证码').fill('123456')
  await button(page, '登 录/注 册').click()
}

test('a guest who wants to buy signs in and comes back to the same choice', async ({ page }) => {
  await page.goto(goodsPage)
  await page.getByRole('button', { name: /选择颜色,尺码/ }).click()
  await sheet(page).getByRole('radio', { name: '燕麦色 L', exact: true }).click()
  await button(page, '增加').click()
  await button(page, '确定').click()
  await signInToBuy(page)
  // Both the specification and the quantity must outlive the sign-in: two pieces at 138.90 make
  // 277.80.
  await expect(sheet(page).getByRole('radio', { name: '燕麦色 L', exact: true })).toBeChecked()
  await expect(pay(page, '277.80')).toBeVisible()
})

test('a new buyer is given the red packet of the goods, and it comes off the price', async ({
  page,
  asked,
}) => {
  const timesAsked = (name: string) => asked.filter(path => path.endsWith(name)).length
  await page.goto(goodsPage)
  await page.getByRole('button', { name: /^红包/ }).click()
  await button(page, '查看').click()
  const arrive = await delayAnswer(page, '/createCouponProcess')
  await registerToBuy(page)
  // The request must be on its way before the page is left, or the test would not cover an answer
  // that arrives after the return.
  await expect.poll(() => timesAsked('/createCouponProcess')).toBe(1)
  // The page is shown again before the answer has come.
  await openOnTop(page, '/pages/user/keep/keep')
  await expect(page.getByText('暂无记录')).toBeVisible()
  // Waits for the item's page to ask for its coupons again on return. Only then is the held answer
  // let go, so it meets a page that has already been renewed.
  const renewed = page.waitForResponse(/getCouponByGoodsID/)
  await page.goBack()
  await renewed
  arrive()
  await expect(page.getByRole('dialog', { name: '新人红包' })).toContainText('3.00元红包')
  await button(page, '開').click()
  await expect(sheet(page)).toContainText('已减3元')
  await expect(pay(page, '135.90')).toBeVisible()
  await pay(page, '135.90').click()
  // A new buyer has no address yet, so paying stops here. It is the price before it that matters:
  // 138.90 less the packet's 3.00.
  await expect(toast(page)).toHaveText('请选择收货地址')
  // Coming back to the page must not have asked for a second packet.
  expect(timesAsked('/createCouponProcess')).toBe(1)
})

test('who registers in the middle of buying takes the red packet first', async ({ page }) => {
  await page.goto(goodsPage)
  await buy(page).click()
  await registerToBuy(page)
  await expect(button(page, '開')).toBeVisible()
  // The packet and the order sheet may not show together. Opening the packet brings the sheet back
  // with the lower price, and no second tap on the buy button is needed.
  await expect(sheet(page)).toBeHidden()
  await button(page, '開').click()
  await expect(pay(page, '135.90')).toBeVisible()
  await expect(button(page, '開')).toBeHidden()
})

test('a tap on the buy button counts before the goods are there, also for a guest', async ({
  page,
  mall,
  signIn,
}) => {
  const category = `/#/pages/grid/grid?id=${mall.store.goods.find(hoodie)!.second_id}&title=上装`
  // Holds one endpoint, opens the item from its card and taps buy while that answer is missing.
  // The caller gets the function that lets it go.
  const openEarly = async (endpoint: string) => {
    const arrive = await delayAnswer(page, endpoint)
    await page.getByRole('link', { name: '连帽卫衣 落肩款' }).click()
    await buy(page).click()
    return arrive
  }
  await page.goto(category)
  const specifications = await openEarly('/getSkuList')
  await signInToBuy(page)
  // The specifications come after the sign-in, and the sheet has to open on the strength of the
  // tap made before both.
  specifications()
  await expect(pay(page, '138.90')).toBeVisible()
  await expect(button(page, '增加')).toBeVisible()

  await signIn('buyer01')
  // The category's address differs from the open one only in its hash, so a blank page in between
  // makes the app start again with the buyer signed in.
  await page.goto('about:blank')
  await page.goto(category)
  const goods = await openEarly('/findShop_goods')
  // Here even the item is missing, so the tap is answered with a request to wait, and is still
  // carried out when the item comes.
  await expect(toast(page)).toContainText('请稍候')
  goods()
  await expect(pay(page, '138.90')).toBeVisible()
})

test('what changed while the sheet was open is said, shown, and not ordered', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const before = mall.store.orders.all().length
  await page.goto(goodsPage)
  await buy(page).click()
  const first = sheet(page).getByRole('radio', { name: '雾蓝 M' })

  // The store changes without the page knowing, so the button still says 138.90. The tap must
  // bring the news and the new price, and must not order at either.
  mall.store.skus.update(hoodie * 10, { price: 15_000 })
  await pay(page, '138.90').click()
  await expect(toast(page)).toContainText('商品价格已变为￥150.00')
  await expect(pay(page, '150.00')).toBeVisible()

  const points = sheet(page).getByRole('button', { name: /^积分/ })
  await expect(points).toBeVisible()
  // With no pieces left under the points rule, the price stays at 150.00, yet the tap may not
  // order: the choice of points has to vanish first.
  mall.store.pointsRules.all().find(({ sku_id }) => sku_id === hoodie * 10)!.remaining = 0
  await pay(page, '150.00').click()
  await expect(toast(page)).toContainText('积分活动已变化，请重新确认')
  await expect(points).toBeHidden()

  mall.store.skus.update(hoodie * 10, { Stock: 0 })
  await pay(page, '150.00').click()
  await expect(toast(page)).toContainText('该规格已售罄')
  await expect(first).toContainText('缺货')
  // No other specification is chosen instead, so that another tap on the button orders nothing.
  await expect(sheet(page).getByRole('radio', { checked: true })).toHaveCount(0)
  // Without a specification there is no price to look for, hence the looser name.
  await page.getByRole('button', { name: /^立即支付/ }).click()
  await expect(toast(page)).toHaveText('未选择规格')
  expect(mall.store.orders.all()).toHaveLength(before)
})

test('a tap for the shop’s service counts, also while the item is still loading', async ({ page }) => {
  const arrive = await delayAnswer(page, '/findShop_goods')
  await page.goto(goodsPage)
  await button(page, '客服').click()
  await expect(toast(page)).toHaveText('商品信息还未加载，请稍候')
  arrive()
  // The guest is asked to sign in without tapping 客服 again, which shows that the early tap was
  // kept.
  await expect(page.getByPlaceholder('请输入账号/手机号')).toBeVisible()
})

test('one order is made, however often it is asked for', async ({ page, mall, signIn }) => {
  await signIn('buyer01')
  const before = mall.store.orders.all().length
  await page.goto(goodsPage)
  await buy(page).click()
  // Here the request never reaches the mall, so no order exists after the error.
  await loseRequest(page, '/order/createOrder', 2)
  await pay(page, '138.90').click()
  await expect(toast(page)).toHaveText('创建订单出错')
  expect(mall.store.orders.all()).toHaveLength(before)

  // Now the order is made and only the answer is lost. The page shows the same error as before, so
  // the next tap must end up at the order that exists. The double tap adds a second chance to
  // order twice.
  await loseAnswer(page, '/order/createOrder', 2)
  await pay(page, '138.90').click()
  await expect(toast(page)).toHaveText('创建订单出错')
  await pay(page, '138.90').dblclick()
  await expect(page).toHaveURL(payment)
  expect(mall.store.orders.all()).toHaveLength(before + 1)
})

test('each purchase is an order of its own, also while the red packet of a new buyer gets lost', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const before = mall.store.orders.all().length
  await knowNoKeys(page)
  // Runs before the app's own scripts on each load, so it has to be set up ahead of `goto`. User 5
  // is buyer01.
  await page.addInitScript(() => localStorage.setItem('orbmartTools', '{"isnew":true,"uid":5}'))
  // Each request for the packet fails, so both purchases must go through at the full 138.90.
  await page.route(/createCouponProcess/, route => route.abort())
  await page.goto(goodsPage)
  await buy(page).click()
  for (const count of [1, 2]) {
    await pay(page, '138.90').click()
    await expect(page).toHaveURL(payment)
    // Same item, same price, same buyer: the second purchase must still add an order and not be
    // taken for a repetition of the first.
    expect(mall.store.orders.all()).toHaveLength(before + count)
    await page.goBack()
  }
})

test('an order that its buyer has cancelled is not found again', async ({ page, mall, signIn }) => {
  await signIn('buyer01')
  await page.goto(goodsPage)
  await buy(page).click()
  await loseAnswer(page, '/order/createOrder', 2)
  await pay(page, '138.90').click()
  await expect(toast(page)).toHaveText('创建订单出错')
  const lost = mall.store.orders.all().at(-1)!
  // While it is unpaid, an order whose answer was lost is found again by the next tap. Once
  // cancelled it must not be, so the address has to carry another number.
  lost.status = orderStatus.cancelled
  await pay(page, '138.90').click()
  await expect(page).toHaveURL(payment)
  expect(page.url()).not.toContain(`orderid=${lost.ID}`)
})

test('only what stood on the button is ordered, also when the app has just come back to the front', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const before = mall.store.orders.all().length
  await page.goto(goodsPage)
  await buy(page).click()
  await sheet(page).getByRole('textbox', { name: '数量' }).fill('3')
  // Each round starts from the price the last one ended with. Three pieces go from 416.70 to
  // 450.00 at 150.00 each; then a stock of 1 cuts the quantity to one, 150.00.
  for (const [change, shown, renewed] of [
    [{ price: 15_000 }, '416.70', '450.00'],
    [{ Stock: 1 }, '450.00', '150.00'],
  ] as const) {
    await expect(pay(page, shown)).toBeVisible()
    mall.store.skus.update(hoodie * 10, change)
    // Stops the purchase between the tap and the order, which leaves time to renew the page in the
    // middle of it.
    const order = await delayAnswer(page, '/getWxShopList')
    await pay(page, shown).click()
    const isRenewed = page.waitForResponse(/getSkuList/)
    await page.evaluate(() => {
      for (const value of ['hidden', 'visible']) {
        // `configurable` is needed because the property is defined several times on the same
        // document; without it the second definition would throw. The browser doesn't really go to
        // the background, so the event is sent by hand as well.
        Object.defineProperty(document, 'visibilityState', { value, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }
    })
    await isRenewed
    // Let go only after the new specifications have arrived, so the purchase goes on with figures
    // that no longer match the button.
    order()
    await expect(toast(page)).toHaveText('订单内容已变化，请重新确认')
    await expect(pay(page, renewed)).toBeVisible()
  }
  expect(mall.store.orders.all()).toHaveLength(before)
})

test('who leaves while the order is made is told of it; it counts for a chain that the item has just joined', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const offer = mall.store.chainGoods.all().find(({ chain_id }) => chain_id === 1)!
  const { status } = offer
  // The offer is switched off until the page has asked for the item's chain, then switched on
  // again. What the page was told is out of date by the time of the order, which must count for
  // chain 1 all the same.
  offer.status = 0
  await page.goto(`/#/pages/goods/goods?id=${offer.goods_id}`)
  const known = page.waitForResponse(/getgoodschain/)
  await buy(page).click()
  await known
  offer.status = status
  const arrive = await delayAnswer(page, '/order/createOrder')
  await page.getByRole('button', { name: /^立即支付/ }).click()
  // The order is in the store although its answer is still held, so the buyer leaves after it was
  // made and before the page knows.
  await expect
    .poll(() => mall.store.orders.all().at(-1))
    .toMatchObject({ GoodsID: offer.goods_id, chain_id: 1 })
  await openOnTop(page, '/pages/user/keep/keep')
  await expect(page.getByText('暂无记录')).toBeVisible()
  arrive()
  await expect(toast(page)).toHaveText('订单已提交，请在“待付款”中支付')
  // The late answer may show a message but not pull the buyer away to the payment page.
  await expect(page).toHaveURL(/keep/)
})

test('who closes the sheet while its answers are on their way orders nothing', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const before = mall.store.orders.all().length
  const arrive = await delayAnswer(page, '/getUserIntegral')
  await page.goto(goodsPage)
  await buy(page).click()
  await pay(page, '138.90').click()
  // Back closes the sheet and stays on the item's page, with the tap on pay still waiting for the
  // points.
  await page.goBack()
  await expect(sheet(page)).toBeHidden()
  arrive()
  await buy(page).click()
  await expect(button(page, '增加')).toBeEnabled()
  await button(page, '增加').click()
  await pay(page, '277.80').click()
  await expect(page).toHaveURL(payment)
  // Comparing the whole rest of the list proves two things at once: the second purchase has 2
  // pieces, and the abandoned tap left no order.
  expect(mall.store.orders.all().slice(before)).toEqual([expect.objectContaining({ total: 2 })])
})

test('the heart tells the truth: refused it goes back, and what is kept is kept once', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto(goodsPage)
  await refuse(page, '/createUser_collect', '收藏失败')
  await button(page, '收藏').click()
  await expect(toast(page)).toHaveText('收藏失败')
  await expect(button(page, '收藏')).toBeVisible()

  // Two quick taps must not cancel each other out or store the item twice. The reload shows that
  // the heart's state comes from the mall.
  await button(page, '收藏').dblclick()
  await expect(toast(page)).toHaveText('收藏成功')
  await page.reload()
  await expect(button(page, '已收藏')).toBeVisible()
  expect(mall.store.favourites.all()).toMatchObject([{ uid: 5, goodId: hoodie }])
})

test('a favourite names its shop, also when the heart is tapped before the item is there', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  // The shop's number comes with the item, which is held back here, so storing the favourite has
  // to wait for it and not save one without a shop.
  const { ShopID } = mall.store.goods.find(hoodie)!
  const arrive = await delayAnswer(page, '/findShop_goods')
  await page.goto(goodsPage)
  await button(page, '收藏').click()
  arrive()
  await expect(toast(page)).toHaveText('收藏成功')
  expect(mall.store.favourites.all()).toMatchObject([{ goodId: hoodie, shopId: ShopID }])
})

test('what a card knew is there before the mall answers', async ({ page, mall }) => {
  const { second_id } = mall.store.goods.find(hoodie)!
  await page.goto(`/#/pages/grid/grid?id=${second_id}&title=上装`)
  const arrive = await delayAnswer(page, '/findShop_goods')
  await page.getByRole('link', { name: '连帽卫衣 落肩款' }).click()
  await expect(page.getByRole('heading', { name: '连帽卫衣 落肩款' })).toBeVisible()
  await expect(buy(page)).toContainText('￥138.90')
  // The stock isn't known from the card, so its absence shows that the heading and price came
  // before the answer.
  await expect(page.getByText('库存')).toBeHidden()
  arrive()
  await expect(page.getByText('库存')).toBeVisible()
})

test('what lies below the shop of an item does not jump away when the shop arrives', async ({ page }) => {
  // Holds the shop alone; the item itself arrives, as the stock shown next proves.
  const arrive = await delayAnswer(page, '/findShop')
  await page.goto(goodsPage)
  await expect(page.getByText('库存')).toBeVisible()
  const details = page.getByRole('heading', { name: '商品详情' })
  const place = async () => (await details.boundingBox())!.y
  await expect(details).toBeAttached()
  const before = await place()
  arrive()
  await expect(page.getByRole('button', { name: '进店逛逛' })).toBeVisible()
  // A shift of less than 40 pixels is let pass; a whole block pushed in above the details would
  // exceed it.
  expect(Math.abs((await place()) - before)).toBeLessThan(40)
})

test('goods that are gone give way to others; lost goods can be asked for again', async ({ page, asked }) => {
  await loseRequest(page, '/findShop_goods')
  await page.goto(goodsPage)
  await button(page, '重试').click()
  await expect(page.getByRole('heading', { name: /连帽卫衣/ })).toBeVisible()

  // The shop of the first item must have arrived before the list is emptied, or its late request
  // would be taken for one of the missing item.
  await expect(button(page, '进店逛逛')).toBeVisible()
  // Emptied in place, because the requests are recorded in this very array.
  asked.length = 0
  await openOnTop(page, '/pages/goods/goods?id=5')
  await expect(page.getByText('商品已失效，看看更多商品吧')).toBeVisible()
  await expect(buy(page)).toBeHidden()
  await expect(page.locator('.goods-card:visible').first()).toBeVisible()
  expect(asked).not.toContain('/api/shop/findShop')
})

test('the video of an item waits while another has the screen, and goes on when its viewer is back', async ({
  page,
  mall,
}) => {
  const address = '/static/video/act.mp4'
  mall.store.goods.update(hoodie, { goods_banner_videos: address, video: address })
  await page.goto(goodsPage)
  const video = page.locator('#domvideo')
  // It must not end before the test does.
  await video.evaluate((player: HTMLVideoElement) => void (player.loop = true))
  // Asked of the element itself each time, since a button could claim to play while the video
  // stands still.
  const isPlaying = () => video.evaluate((player: HTMLVideoElement) => !player.paused)
  await button(page, '播放视频').click()
  await expect.poll(isPlaying).toBe(true)
  await button(page, '全屏播放商品介绍').click()
  await expect.poll(isPlaying).toBe(false)
  await button(page, '退出全屏').click()
  await expect.poll(isPlaying).toBe(true)

  await openOnTop(page, `/pages/goods/ratings/ratings?goodid=${hoodie}`)
  await expect(page.getByRole('heading', { name: '商品评论' })).toBeVisible()
  await page.goBack()
  await expect.poll(isPlaying).toBe(true)
})

test('the older page sends guests to the sign-in page, and its order replaces it', async ({
  page,
  signIn,
}) => {
  const older = `/#/pages/goods/goods_backup?id=${hoodie}&shopid=308&userid=9`
  await page.goto(older)
  await buy(page).click()
  await expect(page).toHaveURL(/\/pages\/login\/login\?goodsid=1024&shopid=308&userid=9$/)

  await signIn('buyer01')
  // Puts a page beneath the older one in the history, so that going back from the payment has
  // somewhere else to lead.
  await page.goto('/')
  await page.goto(older)
  await buy(page).click()
  await pay(page, '138.90').click()
  await expect(page).toHaveURL(payment)
  await page.goBack()
  await expect(page).not.toHaveURL(/goods_backup/)
})

test('points pay for a limited number of pieces, and a refused red packet is looked at again', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  mall.store.pointsRules.all().find(({ sku_id }) => sku_id === hoodie * 10)!.remaining = 3
  const packet = mall.store.redPackets.all().find(({ goods_id }) => goods_id === hoodie)!
  // A holding of 300 cents, the 3.00 yuan that come off the prices below.
  mall.store.redHoldings.create({ user_id: 5, coupon_id: packet.ID, balance: 300 })
  await page.goto(goodsPage)
  await buy(page).click()
  const quantity = sheet(page).getByRole('textbox', { name: '数量' })
  await quantity.fill('1.5')
  // A fraction is cut to whole pieces when the field is left.
  await quantity.blur()
  await expect(quantity).toHaveValue('1')
  await quantity.fill('9')
  // Nine pieces at 138.90 are 1250.10, less the packet's 3.00. The limit of three doesn't apply
  // yet, as no points are used.
  await expect(pay(page, '1247.10')).toBeVisible()
  await sheet(page).getByRole('button', { name: /^积分/ }).click()
  await page.getByLabel('使用积分数量').fill('1000')
  await page.getByRole('dialog', { name: '积分' }).getByRole('button', { name: '完成' }).click()
  // Using points brings in the limit, which cuts the nine pieces to three without being asked.
  // From then on neither the button nor typing gets past it.
  await expect(quantity).toHaveValue('3')
  await button(page, '增加').click()
  await expect(toast(page)).toHaveText('使用积分抵扣时最大可购买3件')
  await quantity.fill('35')
  await expect(quantity).toHaveValue('3')

  // The packet now gives 1.00 at most. Three pieces are 416.70; less 10.00 for the points and 3.00
  // that was 403.70, and with 1.00 it is 405.70. The first tap may only announce this, the second
  // orders.
  mall.store.redQuotas.all().find(({ sku_id }) => sku_id === hoodie * 10)!.available_denominations = 100
  await pay(page, '403.70').click()
  await expect(toast(page)).toContainText('活动红包已变化')
  await pay(page, '405.70').click()
  await expect(page).toHaveURL(payment)
  expect(mall.store.orders.all().at(-1)).toMatchObject({ total: 3, totalFee: 40_570 })
})

test('a picture fills the window also when that has changed', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 640 })
  await page.goto(goodsPage)
  await expect(button(page, '查看大图 1')).toBeInViewport()
  // No reload follows, so the picture has to take on the new width by itself.
  await page.setViewportSize({ width: 390, height: 844 })
  await expect(button(page, '查看大图 1')).toHaveJSProperty('offsetWidth', 390)
})
