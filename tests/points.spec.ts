/*
 * Plays the parts of shop owner, operator and buyer against a mall whose store the tests can read
 * and change directly. The pages do what is being tested, while steps that matter less, such as
 * paying, shipping and refunding, are made in the store by calls. Time has two clocks, the mall's
 * and the browser's, and a test that lets days or a night pass has to move both. Faults in the
 * network are set up just before the tap they should hit, because a request made earlier would use
 * them up.
 */
import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { changeOrder } from '../mall/areas/order/change'
import { decidePayment, preparePayment } from '../mall/areas/order/payments'
import { collectingOf, collectToday } from '../mall/areas/points/ledger'
import { day, nextMidnight } from '../src/common/dates'
import { setupStatus } from '../src/features/points/records'
import { expect, test } from './mall'
import { answer, delayAnswer, loseAnswer, loseRequest, nextRequest, refuse } from './network'
import { button, openOnTop } from './phone'
import { judge } from './shopkeeping'

/**
 * The setup this shop starts with has the ID 1000 + 301 = 1301, and the tests below count on that
 * sum.
 */
const shop = 301
const toast = (page: Page) => page.getByRole('alert')
const lastOrder = (mall: Mall) => mall.store.orders.all().at(-1)!

/** The shop as it was before it had points of its own. */
function forgetPoints({ store }: Mall) {
  // The ID of the shop's setup differs from its shop_id, so the tables are cleared in two ways:
  // four by shop_id, and the reviews by the setup they refer to, 1301. Orders stay, but as
  // purchases that earned nothing.
  const { pointsSetups, setupReviews, pointsRules, boundGoods, ledger } = store
  for (const table of [pointsSetups, pointsRules, boundGoods, ledger])
    for (const { ID, shop_id } of table.all()) if (shop_id === shop) table.delete(ID)
  for (const { ID, integral_id } of setupReviews.all())
    if (integral_id === 1000 + shop) setupReviews.delete(ID)
  for (const order of store.orders.all()) order.points_earned = 0
}

async function addPicture(page: Page) {
  // The listener has to be there before the click, or the chooser could open unnoticed. It is
  // awaited only after the click, since waiting for it earlier would block the click that opens
  // it.
  const chooser = page.waitForEvent('filechooser')
  await page
    .getByRole('button', { name: /上传图片/ })
    .first()
    .click()
  const buffer = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"/>')
  await (await chooser).setFiles({ name: 'points.png', mimeType: 'image/png', buffer })
}

/**
 * Settles the newest order inside the mall, in full and with a positive decision, instead of going
 * through the payment application. It has to follow `buy` directly: an order made in between would
 * be paid in its place. The order is returned so that the caller can ship or refund it.
 */
function pay(mall: Mall) {
  const order = lastOrder(mall)
  decidePayment(mall, preparePayment(mall, [order], order.totalFee), true)
  return order
}

/** Buys one piece, with as many points as it takes. */
async function buy(page: Page, goods: number, points?: string) {
  // `points` is the balance the sheet should offer, and nothing is typed: the button that closes
  // the sheet accepts what it proposes. Without `points` that sheet isn't opened. The function
  // ends on the payment page, with the order made but not paid.
  await page.goto(`/#/pages/goods/goods?id=${goods}`)
  await page.getByRole('button', { name: /直接购买/ }).click()
  const sheet = page.getByRole('dialog', { name: '确认订单' })
  if (points) {
    await sheet.getByRole('button', { name: /^积分/ }).click()
    await expect(page.getByText(`可用积分：${points}`)).toBeVisible()
    await button(page, '完成').click()
  }
  await sheet.getByRole('button', { name: /^立即支付/ }).click()
  await expect(page).toHaveURL(/payment/)
}

/** All pages that show a buyer's points agree. */
async function expectPoints(page: Page, points: number) {
  // Each page writes the balance its own way: a narrow colon and a space here, a wide colon on the
  // second, and a number followed by 分 inside a button on the third.
  await page.goto('/#/pages/user/integration/mainbody/integration')
  await expect(page.getByText(`可用积分: ${points}`)).toBeVisible()
  await page.goto('/#/pages/points-conf/buyerconflist')
  await expect(page.getByText(`可用积分：${points}`)).toBeVisible()
  await page.goto('/#/pages/tabBar/user/user')
  await expect(page.getByRole('button', { name: /可用积分/ })).toContainText(`${points}分`)
}

test('points from the shop that sets them up to the buyer who spends them', async ({
  page,
  mall,
  signIn,
  phoneOf,
  operator,
  passTime,
}) => {
  const { store } = mall
  forgetPoints(mall)
  // Rows of other shops go too, so the buyer starts from zero and the balances below, 10, 20 and
  // 30, come from this test alone.
  for (const { ID } of store.ledger.all()) store.ledger.delete(ID)
  // The first two goods that pass all six conditions. Without freight the fee of an order is the
  // bare price, which the sum after the purchase with points relies on.
  const [gives, takes] = store.goods
    .all()
    .filter(({ ShopID, status, isOnSale, is_serve, remainCount, freight }) =>
      [ShopID === shop, status === 2, isOnSale, !is_serve, remainCount! > 20, !freight].every(Boolean),
    )

  const owner = await phoneOf('owner01')
  /** The service takes these from the address or the body. */
  const sent: [string, string | null, unknown][] = []
  // Listens before the first page opens, so the requests are kept in the order they were sent. The
  // shop is noted twice, as text from the address and as a number from the body.
  owner.on('request', request => {
    const { pathname, searchParams } = new URL(request.url())
    const path = pathname.split('/').at(-1)!
    // The anchors keep out longer names such as createIntegralExamine, which is sent here too but
    // isn't checked.
    if (/^(createIntegral|updateIntegralNotNull|createIntegralProcessExamine)$/.test(path))
      sent.push([path, searchParams.get('shop_id'), JSON.parse(request.postData()!).shop_id])
  })
  await owner.goto('/#/pages/user/integration/mainbody/mylinklist')
  await button(owner, '开通申请>>').click()
  await button(owner, '提交积分配置').click()
  await expect(toast(owner)).toHaveText('请上传封面积分图标')
  await addPicture(owner)
  await addPicture(owner)
  await owner.getByLabel('第一次发行积分数量').fill('50000')
  await owner.getByLabel('简介').fill('签到领积分')
  // The setup is stored, but does not reach the operator: the next tap sees to that.
  await refuse(owner, '/createIntegralExamine', '服务繁忙')
  await button(owner, '提交积分配置').click()
  await expect(owner.getByText('还没有提交审核')).toBeVisible()
  await button(owner, '提交积分配置').click()
  await expect(owner.getByText('请等待平台审核')).toBeVisible()
  expect(store.pointsSetups.all().filter(({ shop_id }) => shop_id === shop)).toHaveLength(1)

  await judge(operator, '发行50000积分', '通过')
  await owner.reload()
  await owner.getByRole('switch').check()
  // Without the statistics, the first issue is the total.
  await refuse(owner, '/findShopIntegralStatics', '服务繁忙', 2)
  await button(owner, '保存积分配置').click()
  await expect(owner.getByText('已发行', { exact: true })).toBeVisible()

  // The least amount that can be added is 10000: 9999 is turned down and leaves the form open,
  // while 10000 makes 50000 + 10000 = 60000.
  await button(owner, '增加积分').click()
  await owner.getByLabel('追加积分数量').fill('9999')
  await button(owner, '确定').click()
  await expect(toast(owner)).toHaveText('增加数量不在指定范围内')
  await owner.getByLabel('追加积分数量').fill('10000')
  await expect(owner.getByText('追加后发行积分数量：60000')).toBeVisible()
  await button(owner, '确定').click()
  await expect(toast(owner)).toHaveText('提交增加积分审核成功')
  // The comparison covers order and number as well. The setup form was sent twice, yet
  // createIntegral may appear once, because the second tap has to go on with the setup already
  // stored.
  expect(sent).toEqual(
    ['createIntegral', 'updateIntegralNotNull', 'createIntegralProcessExamine'].map(path => [
      path,
      '301',
      301,
    ]),
  )
  await judge(operator, '追加10000积分', '通过')
  await owner.reload()
  await expect(owner.getByText('60000')).toBeVisible()

  for (const { item, typed } of [
    { item: gives, typed: { 购买时赠与的积分数: '35', 每次签到可获积分数: '10', 每次签到看广告时长: '1' } },
    { item: takes, typed: { 最大可用的积分限额: '500' } },
  ]) {
    // The second round starts on the list of goods where the first one ended, so this button is
    // needed just once.
    if (item === gives) await button(owner, '进入配置商品').click()
    await button(owner, '添加商品').click()
    await owner.getByRole('button', { name: item.name }).click()
    const sheet = owner.getByRole('dialog', { name: '规格配置' })
    await sheet.getByRole('checkbox').first().click()
    await sheet.getByLabel(/绑定积分的商品数量/).fill('5')
    // The typed keys are parts of the labels, so they are turned into patterns instead of being
    // compared whole.
    for (const [label, value] of Object.entries(typed)) await sheet.getByLabel(new RegExp(label)).fill(value)
    await button(owner, '提交').click()
    await button(owner, '确定').click()
    await expect(toast(owner)).toHaveText('添加规格成功')
    // Both rounds find their sheet by the same name. Unless the first is gone, the second could
    // fill in the old one.
    await expect(sheet).toBeHidden()
  }

  await signIn('buyer01')
  await buy(page, gives.ID)
  const order = pay(mall)
  // Points from a purchase can't be signed for as soon as the goods are received: all 35 are
  // listed as not yet active. The first round below, eight days later, finds them open.
  changeOrder(mall, order, 'shipped', 'shop', { deliver_method: 3 })
  changeOrder(mall, order, 'received', 'buyer')
  await page.goto('/#/pages/user/integration/mainbody/integration')
  await expect(page.getByText('没有可以签到的积分')).toBeVisible()
  await page.getByRole('tab', { name: '未激活积分' }).click()
  await expect(page.getByText('积分总额:35')).toBeVisible()
  await expect(button(page, '积分签到')).toBeHidden()

  await page.clock.install()
  // A signature pays 10, whatever the gap before it: 0 + 10, then 20, then 30 after a day was left
  // out, which isn't paid later. `missed` is how many times the card mentions a missed day, not
  // how many days were missed.
  for (const { days, paid, balance, missed } of [
    { days: 8, paid: 10, balance: 10, missed: 0 },
    { days: 1, paid: 10, balance: 20, missed: 0 },
    { days: 2, paid: 10, balance: 30, missed: 1 },
  ]) {
    passTime(days * day)
    // Going to an address that differs only after the # doesn't reload the document. The detour
    // over a blank page ends the running app, so the next visit starts it afresh.
    await page.goto('about:blank')
    await signIn('buyer01')
    // The mall has already moved on; the browser has to agree with it on what today is.
    await page.clock.setSystemTime(mall.now())
    await page.goto('/#/pages/user/integration/mainbody/integration')
    await button(page, '积分签到').click()
    const card = page.getByRole('dialog', { name: '签到成功' })
    await expect(card).toContainText(`+${paid}积分`)
    await expect(card.getByText('，错过')).toHaveCount(missed)
    await card.getByRole('button', { name: '确定' }).click()
    await expect(button(page, '今日已签')).toBeDisabled()
    await expectPoints(page, balance)
  }

  await buy(page, takes.ID, '30')
  // A point is worth a hundredth of a yuan. The goods accept up to 500, but the buyer has 30, so
  // 30 comes off the price. The points leave the balance with the order, before it is paid, and
  // return once the refund is complete.
  expect(lastOrder(mall)).toMatchObject({ integral_number: 30, totalFee: takes.marketPrice - 30 })
  await expectPoints(page, 0)
  const spent = pay(mall)
  passTime(60_000)
  changeOrder(mall, spent, 'refundAsked', 'buyer', { refundDesc: '拍错了' })
  changeOrder(mall, spent, 'refunding', 'shop')
  changeOrder(mall, spent, 'refunded', 'mall')
  await expectPoints(page, 30)
})

test('two phones that sign at the same moment are paid once, and a lost answer is asked for again', async ({
  page,
  mall,
  signIn,
  phoneOf,
}) => {
  const before = mall.store.ledger.all().length
  await signIn('buyer01')
  const phones = [page, await phoneOf('buyer01')]
  // The second request of each try is the phone's own.
  await loseAnswer(page, '/updateSignDate', 2)
  // Both pages must show the button before either is tapped. If the second loaded later, it would
  // find the day already signed and there would be no race.
  for (const phone of phones) {
    await phone.goto('/#/pages/user/integration/mainbody/integration')
    await expect(button(phone, '积分签到')).toBeVisible()
  }
  await Promise.all(phones.map(phone => button(phone, '积分签到').click()))
  await page.getByRole('dialog', { name: '签到失败' }).getByRole('button', { name: '重试' }).click()
  // Which request the mall handles first isn't fixed, so either title will do on either phone.
  await Promise.all(
    phones.map(phone => expect(phone.getByRole('dialog', { name: /签到成功|今日已经签到/ })).toBeVisible()),
  )
  // Three taps, one on each phone and one retry, may add a single row.
  expect(mall.store.ledger.all()).toHaveLength(before + 1)
})

test('who looks at their points over midnight signs for the new day', async ({
  page,
  mall,
  signIn,
  passTime,
}) => {
  // Buyer 5 is buyer01. Signing for everything open in the store lets the page begin with the day
  // already signed.
  const open = collectingOf(mall, 5).filter(({ phase }) => phase === 'open')
  for (const points of open) collectToday(mall, points)
  await signIn('buyer01')
  await page.clock.install()
  await page.goto('/#/pages/user/integration/mainbody/integration')
  await expect(button(page, '今日已签')).toBeDisabled()
  // Lands ten seconds past midnight: from 22:00 that is 7,200,000 + 10,000 ms. The mall goes
  // first, so a page that asks at midnight is answered for the new day. There is no reload; the
  // page has to notice by itself.
  const night = nextMidnight(mall.now()) - mall.now() + 10_000
  passTime(night)
  await page.clock.fastForward(night)
  await expect(button(page, '积分签到')).toBeEnabled()
})

test('who stops watching is back at their points, once, and has signed nothing', async ({
  page,
  mall,
  signIn,
}) => {
  const before = mall.store.ledger.all().length
  await signIn('buyer01')
  await page.goto('/#/pages/tabBar/user/user')
  // The points page is laid over the user page, so that a single step back at the end shows
  // whether closing the video stacked a second copy of it.
  await openOnTop(page, '/pages/user/integration/mainbody/integration')
  await loseRequest(page, '/order/findOrder')
  await button(page, '积分签到').click()
  await expect(page.getByText('视频加载失败')).toBeVisible()
  await button(page, '重试').click()
  await button(page, '关闭').click()
  await button(page, '确定').click()
  await expect(page).toHaveURL(/mainbody\/integration/)
  await page.goBack()
  await expect(page).toHaveURL(/user\/user/)
  expect(mall.store.ledger.all()).toHaveLength(before)
})

test('a specification that could not be bound stays open with what was typed, and alone is sent again', async ({
  mall,
  asked,
  phoneOf,
}) => {
  const owner = await phoneOf('owner01')
  // The item must not be bound yet, since the test binds it itself.
  const bound = new Set(mall.store.boundGoods.all().map(({ goods_id }) => goods_id))
  const item = mall.store.goods
    .all()
    .find(
      ({ ID, ShopID, remainCount, status }) =>
        ShopID === shop && status === 2 && remainCount && !bound.has(ID),
    )!
  await owner.goto(`/#/pages/points-conf/good?id=${1000 + shop}`)
  await button(owner, '添加商品').click()
  await owner.getByRole('button', { name: item.name }).click()
  const sheet = owner.getByRole('dialog', { name: '规格配置' })
  const ticks = sheet.getByRole('checkbox')
  await ticks.nth(0).click()
  await ticks.nth(1).click()
  const amounts = sheet.getByLabel(/最大可用的积分限额/)
  await amounts.nth(0).fill('100')
  await amounts.nth(1).fill('200')

  const save = async () => {
    await button(owner, '提交').click()
    await button(owner, '确定').click()
  }
  // Binds the same item behind the page's back, as another phone would. The row is removed after
  // the refusal so that the next save can go through.
  const meanwhile = mall.store.boundGoods.create({
    shop_id: shop,
    goods_id: item.ID,
    status: 1,
    reason: '',
    is_off: 0,
  })
  await save()
  await expect(toast(owner)).toHaveText('该商品已添加过')
  mall.store.boundGoods.delete(meanwhile.ID)

  await loseAnswer(owner, '/createIntegralGoods', 2)
  await save()
  await expect(toast(owner)).toHaveText('添加商品失败')
  // Emptied in place, because the array belongs to the fixture that fills it. From here on it
  // shows what the later saves send.
  asked.length = 0
  await refuse(owner, '/createIntegralSku', '服务繁忙')
  await save()
  await expect(toast(owner)).toHaveText('添加规格结束，失败1个(服务繁忙)')
  await expect(sheet.getByRole('checkbox', { checked: true })).toHaveCount(1)
  await save()
  await expect(toast(owner)).toHaveText('添加规格成功')
  // Exactly two rules: sending the stored specification again would add a third. The binding whose
  // answer got lost isn't requested again either, as the last line checks.
  const rules = mall.store.pointsRules.all().filter(({ goods_id }) => goods_id === item.ID)
  expect(rules.map(({ max_value }) => max_value).sort()).toEqual([100, 200])
  expect(asked.join()).not.toContain('createIntegralGoods')
})

test('looking at a setup undoes no decision, and rows of points goods promise no returns', async ({
  page,
  mall,
  signIn,
  asked,
}) => {
  await signIn('owner01')
  await page.goto('/#/pages/user/integration/compontent/aggregatedgoods')
  await button(page, '以列表显示').click()
  await expect(page.getByText('当前状态').first()).toBeVisible()
  // A count of zero would also hold on a page that hasn't loaded, hence the wait for a row just
  // before.
  await expect(page.getByText('7天无理由退换货')).toHaveCount(0)

  // The operator has approved it between the page's two questions.
  mall.store.pointsSetups.update(1000 + shop, { integral_status: 0 })
  // The review list still says pending while the setup itself is already approved. The page may go
  // on waiting, but must not write its older view back.
  await answer(page, '/getIntegralExamineList', { list: [{ examine_status: 1 }] })
  await page.goto('/#/pages/points-conf/edit')
  await expect(page.getByText('请等待平台审核')).toBeVisible()
  expect(asked.join()).not.toMatch(/(create|update)IntegralExamine/)
})

test('a long name of points stays on its card on a small phone', async ({ page, mall, signIn }) => {
  await signIn('owner01')
  await page.setViewportSize({ width: 320, height: 640 })
  const integral_name = '橙屿水果生鲜超市第12号旗舰店积分'
  mall.store.pointsSetups.update(1000 + shop, { integral_name })
  await page.goto('/#/pages/points-conf/edit')
  const name = page.getByRole('main').getByText(integral_name)
  await expect(name).toBeVisible()
  const { x, width } = (await name.boundingBox())!
  // The right edge has to lie within the 320 pixels of the screen: a name that starts at 100 and
  // is 200 wide ends at 300.
  expect(x + width).toBeLessThan(320)
})

test('a page that is behind neither makes a setup twice nor takes issued points back', async ({
  mall,
  phoneOf,
}) => {
  const { pointsSetups } = mall.store
  forgetPoints(mall)
  const [owner, other] = [await phoneOf('owner01'), await phoneOf('owner01')]
  await owner.goto('/#/pages/points-conf/edit')
  await addPicture(owner)
  await addPicture(owner)
  await owner.getByLabel('第一次发行积分数量').fill('50000')
  await owner.getByLabel('简介').fill('签到领积分')
  const arrive = await delayAnswer(owner, '/createIntegralExamine')
  const stored = nextRequest(owner, '/createIntegralExamine')
  await button(owner, '提交积分配置').click()
  await stored
  // Set while the answer to the submission is held back, so it strikes the reading of the setup
  // that follows. The page then doesn't know what was stored, and offering the form again could
  // create a second setup.
  await loseRequest(owner, '/getIntegralList')
  arrive()
  await expect(owner.getByText('加载失败')).toBeVisible()
  await expect(button(owner, '提交积分配置')).toBeHidden()

  const { ID } = pointsSetups.all().find(({ shop_id }) => shop_id === shop)!
  pointsSetups.update(ID, { integral_status: setupStatus.approved })
  await button(owner, '点此重试').click()
  // This phone loads the setup while it is approved but not issued. It saves after the first phone
  // has issued the points, and its outdated form must not turn the status back.
  await other.goto('/#/pages/points-conf/edit')
  await expect(button(other, '保存积分配置')).toBeVisible()
  await owner.getByRole('switch').check()
  for (const phone of [owner, other]) {
    await button(phone, '保存积分配置').click()
    await expect(phone.getByText('已发行', { exact: true })).toBeVisible()
  }
  expect(pointsSetups.find(ID)!.integral_status).toBe(setupStatus.issued)
})

// Here `mall` is the text of a button on the home page, not the store that other tests receive
// under that name. `sub` is the heading expected above the goods of a category.
for (const { mall, sub } of [
  { mall: '积分商城', sub: '积分商品' },
  { mall: '链动商品', sub: '链动商品' },
]) {
  test(`home leads to the ${mall}, its categories and their goods`, async ({ page }) => {
    await page.goto('/')
    await page.getByRole('button', { name: mall }).first().click()
    await page.getByRole('tab', { name: '水果生鲜' }).click()
    // The first one is in the grid of recommended categories.
    await button(page, '苹果').nth(1).click()
    await expect(page.getByRole('heading', { name: sub })).toBeVisible()
    await page.getByRole('tab', { name: '阿克苏冰糖心苹果' }).click()
    await expect(page.locator('.goods-card:visible').first()).toContainText('阿克苏冰糖心苹果')
  })
}
