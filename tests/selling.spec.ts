/*
 * Drives the seller's side of the mall in a browser: opening a shop, listing goods, shipping,
 * reading the figures, supplying, posters and activities. The tests act through the pages and then
 * compare the screen with mall.store, which they also change directly to play a colleague or to
 * skip steps such as paying. Lost and refused requests are set up before the click that sends
 * them, and awaited requests and downloads are registered before their click too, or they could
 * slip by. Where several people take part, each has a page from phoneOf, and they meet in the same
 * mall.
 */
import type { Page } from '@playwright/test'
import { readFile } from 'node:fs/promises'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { placeOrder } from '../mall/areas/order/place'
import type { Mall } from '../mall/mall'
import { stateOf } from '../src/features/order/records'
import { supplyStates } from '../src/features/supplier/states'
import { expect, test } from './mall'
import { loseAnswer, loseRequest, nextRequest, refuse } from './network'
import { decide, goPay } from './payment'
import { button, openOnTop, sessionRecord } from './phone'
import {
  addPicture,
  askForAccount,
  beginApplication,
  describeItem,
  describeMember,
  fillPapers,
  introduce,
  judge,
  pick,
  signForAccount,
  signInToShop,
} from './shopkeeping'

const toast = (page: Page) => page.getByRole('alert')
/**
 * Looks for the button only inside the dialog, so one of the same name on the page below is not
 * clicked. Most callers need the default name; another one, such as 再次申请, is passed where the
 * dialog asks something else.
 */
const sure = (page: Page, name = '确定') => page.getByRole('dialog').getByRole('button', { name }).click()

// One long story, in which each part needs what the part before left in the mall: the shop, then
// the clerk, the approved item, the paid order and at last the figures.
test('from nothing to a shop that sells: its owner hires, the item is approved, and all figures show the sale', async ({
  page: shop,
  phoneOf,
  operator,
  mall,
}) => {
  const account = 'yuanzi01'
  await shop.goto('/#/pages/login/merchant')
  await beginApplication(shop)
  await introduce(shop, { name: '小院果园', account, mobile: '13912340001' })
  await fillPapers(shop)
  await button(shop, '提交').click()
  await expect(shop).toHaveURL(/login\/login$/)

  await judge(operator, '小院果园（个体工商户）', '不通过', '营业执照看不清')
  // Signing in after the refusal brings up a dialog that has to be confirmed before the
  // application can begin again.
  await signInToShop(shop, account)
  await sure(shop)
  await beginApplication(shop)
  // Only the shop's name is filled in this time before going on, while the papers are all handed
  // in again.
  await shop.getByLabel('店铺名称').fill('小院果园')
  await button(shop, '下一步').click()
  await fillPapers(shop)
  await button(shop, '提交').click()
  await expect(shop).toHaveURL(/login\/login$/)
  await judge(operator, '小院果园（个体工商户）', '通过')
  await signInToShop(shop, account)
  await expect(shop).toHaveURL(/home\/home$/)

  await shop.goto('/#/pages/settled/settled')
  await askForAccount(shop, '62258801')
  await expect(shop.getByText('申请已提交')).toBeVisible()
  await judge(operator, '小院果园：支付账户', '通过')
  await shop.reload()
  await signForAccount(shop, operator)
  // The page asks the provider about the signature only when it loads.
  await shop.reload()
  await expect(button(shop, '上传JPG格式的授权函')).toBeEnabled()

  // The clerk gets 订单管理 and no other permission here, which must be enough to ship the order
  // further down.
  await describeMember(shop, 'xiaoxu', '小许')
  await shop.getByLabel('订单管理').check()
  await button(shop, '添加店员').click()
  await expect(shop.getByRole('listitem').filter({ hasText: '小许' })).toContainText('权限：订单管理')

  const name = '云岭高山雪莲果'
  await shop.goto('/#/pages/goods-management/add')
  // Submitting the empty form must put the message on the field itself, where assistive technology
  // reads it as the field's description.
  await button(shop, '提交').click()
  await expect(shop.getByLabel('商品名称')).toHaveAccessibleDescription('未填写商品名称')
  await describeItem(shop, '雪莲果')
  // The mall has the item, but its shop can't know that, and corrects the name meanwhile.
  await loseAnswer(shop, '/createShop_goods', 2)
  await button(shop, '提交').click()
  await expect(toast(shop)).toHaveText('网络异常，请稍后重试')
  await shop.getByLabel('商品名称').fill(name)
  // The second try gets past the item and fails at its SKU, so the third has to finish a half-made
  // item instead of creating another.
  await refuse(shop, '/Sk/createSku', '服务繁忙')
  await button(shop, '提交').click()
  await expect(toast(shop)).toHaveText('服务繁忙')
  await button(shop, '提交').click()
  await expect(shop).toHaveURL(/goods-management\/list/)
  const card = shop.getByRole('listitem').filter({ hasText: name })
  await expect(card).toContainText('待审核')
  // Until the item is approved, the card offers neither 上架 nor 下架.
  await expect(card.getByRole('button', { name: /^[上下]架/ })).toHaveCount(0)
  const { shopID: ShopID } = await sessionRecord(shop)
  const made = mall.store.goods.all().filter(item => item.ShopID === ShopID)
  // toMatchObject compares the length of an array too, so this proves that three submissions left
  // a single item, and that it bears the corrected name rather than the first one.
  expect(made).toMatchObject([{ name }])
  expect(mall.store.skus.all().at(-1)!.sku_thumb).toContain('/uploads/goods/')

  await judge(operator, name, '通过')
  await shop.reload()
  await card.getByRole('button', { name: /^上架/ }).click()
  // Set up while the dialog is open, so that it is the confirmed change that gets lost. The button
  // must then still read 上架 and be enabled, or the owner could not try again.
  await loseRequest(shop, '/updateShop_goods', 2)
  await sure(shop)
  await expect(card.getByRole('button', { name: /^上架/ })).toBeEnabled()
  await card.getByRole('button', { name: /^上架/ }).click()
  await sure(shop)
  await expect(toast(shop)).toHaveText('修改成功')
  await expect(card.getByRole('button', { name: /^下架/ })).toBeVisible()

  const customer = await phoneOf('buyer01')
  // Searches for a part of the name: 雪莲果 is the end of 云岭高山雪莲果.
  await customer.goto(`/#/pages/goods/goods-list/searchgoods-list?search=${encodeURIComponent('雪莲果')}`)
  await customer.getByRole('link', { name: new RegExp(name) }).click()
  await customer.getByRole('button', { name: /直接购买/ }).click()
  await customer.getByRole('button', { name: /^立即支付/ }).click()
  await decide(await goPay(customer), /^支付 ¥/)
  // The store is polled because payment reaches it some time after the click. Matching GoodsID
  // makes sure that the last order is the one for this item.
  await expect.poll(() => mall.store.orders.all().at(-1)).toMatchObject({ GoodsID: made[0].ID, status: 1 })
  const order = mall.store.orders.all().at(-1)!
  // The sum is 4028, which the shop's pages below show as 40.28, so fees are kept in hundredths of
  // a yuan.
  expect(order.totalFee).toBe(3999 + 29)

  const worker = await phoneOf('xiaoxu')
  await worker.goto(`/#/pages/shop/order/delivergoods?orderid=${order.ID}`)
  await pick(worker, '发货方式', '无需快递')
  await button(worker, '发货').click()
  // The same order object is read on each poll, so this relies on the store changing its records
  // in place.
  await expect.poll(() => stateOf(order)).toBe('shipped')

  await shop.goto('/#/pages/member/list')
  // The assertion accepts only one matching list item, so the buyer must also be the shop's sole
  // member.
  await expect(shop.getByRole('listitem')).toContainText('累计在本店消费额：40.28元')
  await shop.goto('/#/pages/account-management/statistics')
  await expect(shop.getByText('40.28 元')).toBeVisible()
  await expect(shop.getByText('￥40.28')).toBeVisible()
  await shop.goto('/#/pages/account-management/datacenter')
  const flow = shop.getByRole('listitem').filter({ hasText: order.order_id })
  await expect(flow).toContainText('40.28')
  await shop.getByLabel('日期选择起始').fill('2020-03-01')
  // Starts listening before the click and is awaited after it; the other way round, the request
  // could be gone already.
  const search = nextRequest(shop, '/getGoodsCapitalFlowList')
  await button(shop, '查询').click()
  // Only the start was filled in, so the end of the period has to come from the page: 2099-12-31.
  expect((await search).url()).toMatch(/BeginTime=2020-03-01.*EndTime=2099-12-31/)
  // A note brings all movements back, and their sums.
  const all = [nextRequest(shop, '/getGoodsCapitalFlowList'), nextRequest(shop, '/getGoodsCapitalFlow')]
  await flow.getByRole('button').click()
  // The & and = in the note would split it if it were put unescaped into a query or a form body.
  await shop.getByRole('dialog').getByRole('textbox').fill('首单 & 试吃=1')
  await sure(shop)
  await expect(flow).toContainText('首单 & 试吃=1')
  await expect(shop.getByLabel('日期选择起始')).toHaveValue('')
  // Both the list and the sums must be asked for without the period, in step with the date field
  // that has just been emptied.
  for (const request of all) expect((await request).url()).not.toContain('BeginTime')
})

// When a search for a new period fails, the figures of the old period must go, since they would
// otherwise be read as those of the new one.
test('sums never stand below another period than their own', async ({ page: shop, signIn }) => {
  await signIn('owner01')
  await shop.goto('/#/pages/account-management/datacenter')
  // Matches text ending in a digit, a point and two decimals, such as 40.28, and is evaluated anew
  // at each use.
  const sums = shop.getByText(/\d\.\d\d$/)
  // Loses one request per endpoint, searches, and expects no sums and one retry button for each
  // part that failed: two for the period view, one for the monthly view.
  const searchInVain = async (...endpoints: string[]) => {
    for (const endpoint of endpoints) await loseRequest(shop, endpoint)
    await button(shop, '查询').click()
    await expect(sums).toHaveCount(0)
    await expect(button(shop, '点此重试')).toHaveCount(endpoints.length)
  }
  // Figures have to be on the screen first; otherwise the later count of zero would hold without
  // proving that anything was removed.
  await expect(sums.first()).toBeVisible()
  await shop.getByLabel('日期选择结束').fill('2001-01-01')
  await searchInVain('/getGoodsCapitalFlowList', '/getGoodsCapitalFlow')

  await shop.getByRole('tab', { name: '月汇总' }).click()
  await expect(sums.first()).toBeVisible()
  await pick(shop, '年份', '2001')
  await searchInVain('/GetYearGoods_capital_flow')
})

// Plays both sides at once: owner01 decides on the requests that buyer02 sends.
test('a supplier is refused, asks again and is accepted; what they supply is theirs to take off sale', async ({
  phoneOf,
  mall,
}) => {
  const [shop, customer] = [await phoneOf('owner01'), await phoneOf('buyer02')]
  await customer.goto('/#/pages/moreshop/moreshop')
  const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })
  await row(customer, '果然鲜生').getByRole('button', { name: '申请' }).click()
  // The two lists are renewed side by side, so that the shop may stand in both for a moment.
  await expect(row(customer, '果然鲜生')).toHaveText([/申请中/])

  await shop.goto('/#/pages/moreshop/moreshop')
  await row(shop, '阿屿').getByRole('button', { name: '拒绝' }).click()
  await shop.getByPlaceholder('请填写拒绝原因').fill('请先完善资料')
  await sure(shop)
  await expect(row(shop, '阿屿')).toHaveCount(0)

  await customer.reload()
  // Needs a refused request in the row, as only then is there a reason to look at. It ends with
  // the row waiting for a decision again.
  const askAgain = async () => {
    await button(customer, '查看原因').click()
    await expect(customer.getByRole('dialog')).toContainText('请先完善资料')
    await sure(customer, '再次申请')
    await expect(row(customer, '果然鲜生')).toContainText('申请中')
  }
  // The mall takes this request although its answer is lost, and the customer must still end up
  // seeing 申请中.
  await loseAnswer(customer, '/updateApplyStore', 2)
  await askAgain()
  // The shop refuses once more, and the same request is a new one.
  mall.store.supplyApplications.all().at(-1)!.status = supplyStates.refused
  // No reload is called here: coming back from another page has to be enough for the row to show
  // the second refusal.
  await openOnTop(customer, '/pages/protocol/privacy/privacy')
  await customer.goBack()
  await askAgain()
  await shop.reload()
  await row(shop, '阿屿').getByRole('button', { name: '同意' }).click()
  await expect(row(shop, '阿屿').getByRole('button', { name: '查看' })).toBeVisible()

  const item = mall.store.goods.all().find(({ ShopID, status }) => ShopID === 301 && status === 2)!
  // Makes the item one that buyer02 supplies, and puts it on sale so that there is something to
  // take off.
  mall.store.goods.update(item.ID, { supplierID: 6, isOnSale: true })
  const sku = mall.store.skus.all().find(({ goodsID }) => goodsID === item.ID)!
  const user = mall.people.of[1].find(5)!
  // Places the order straight in the mall for user 5, without going through the pages. The cast is
  // needed because only the id and the user of the expected argument are given.
  const order = placeOrder(mall, { id: 5, user } as Parameters<typeof placeOrder>[1], {
    SkuID: sku.ID,
    GoodsID: item.ID,
    total: 1,
    address_id: 1,
  })
  // Gives the order its paid state directly; status 1 is also what the first test finds after a
  // payment.
  Object.assign(order, { status: 1, pay_status: '1' })
  await customer.reload()
  // The ways to what is supplied are there without the counts.
  await refuse(customer, '/getSupplierOrderCount', '')
  await row(customer, '果然鲜生').getByRole('button', { name: '查看' }).click()
  await customer.getByRole('button', { name: '订单管理' }).click()
  // The supplier and, two lines below, the shop must both find the same order in their own lists.
  await expect(row(customer, order.order_id)).toContainText(item.name)
  await shop.goto('/#/pages/shop/order/ordermanagement')
  await expect(row(shop, order.order_id)).toContainText(item.name)
  await button(customer, '返回').click()
  await customer.getByRole('button', { name: '商品管理' }).click()
  await customer.getByRole('button', { name: `下架${item.name}` }).click()
  // Sold since the list was read: the whole item goes back, with its stock as it is now.
  const current = { ...mall.store.goods.update(item.ID, { remainCount: item.remainCount! - 1 }) }
  // The stock changed after the dialog opened and before it is confirmed, so a body built from the
  // list's older copy would carry one piece too many and fail the comparison.
  const update = nextRequest(customer, '/updateShop_goods')
  await sure(customer)
  // Two fields are expected under a second name as well, market_price and goods_desc. isOnSale
  // stands last so that it overrides the true copied from current.
  expect((await update).postDataJSON()).toMatchObject({
    ...current,
    market_price: current.marketPrice,
    goods_desc: current.goodsDesc,
    isOnSale: false,
  })
  await expect(toast(customer)).toHaveText('修改成功')
  // With 下架 gone, 上架 must not take its place: the supplier can end the sale but not resume it.
  await expect(customer.getByRole('button', { name: /^[上下]架/ })).toHaveCount(0)
  expect(item.isOnSale).toBe(false)
})

/** An item of owner01's shop, on top of its list. */
const newPear = ({ store }: Mall, isOnSale: boolean) =>
  store.goods.create({
    ...store.goods.find(1004)!,
    CreatedAt: '2099-01-01',
    ShopID: 301,
    name: '新梨',
    isOnSale,
  })

// Before a change the item is read afresh, and the update is sent only if that reading succeeds
// and still allows it.
test('an item is not sent back when it can’t be read anew, nor put on sale once it is no longer approved', async ({
  page,
  signIn,
  mall,
  asked,
}) => {
  // Created before the list is opened, so that the list already contains it.
  const item = newPear(mall, false)
  await signIn('owner01')
  await page.goto('/#/pages/goods-management/list')
  await loseRequest(page, '/findShop_goods', 2)
  await button(page, '上架新梨').click()
  await sure(page)
  await expect(toast(page)).toHaveText('网络异常，请稍后重试')
  await button(page, '上架新梨').click()
  // Changed between opening the dialog and confirming it, so the list still shows the old state
  // and only a fresh reading can reveal the new one.
  item.status = 3
  await sure(page)
  await expect(toast(page)).toHaveText('商品未通过审核，不能上架')
  await expect(button(page, '上架新梨')).toHaveCount(0)
  // Stands at the end because it covers both tries: neither the failed reading nor the lost
  // approval may have led to an update.
  expect(asked).not.toContain('/api/shop_goods/updateShop_goods')
})

// The second request asks for the same change as the first. If it were taken for a mere repeat,
// the item would stay on sale.
test('an item is taken off sale each time, also after a try whose answer was lost', async ({
  page,
  signIn,
  mall,
}) => {
  const item = newPear(mall, true)
  await signIn('owner01')
  await page.goto('/#/pages/goods-management/list')
  await loseAnswer(page, '/updateShop_goods', 2)
  // Checks the screen and the store together, since after a lost answer the two could easily
  // differ.
  const takeOff = async () => {
    await button(page, '下架新梨').click()
    await sure(page)
    await expect(button(page, '上架新梨')).toBeVisible()
    expect(item.isOnSale).toBe(false)
  }
  await takeOff()
  // A colleague puts it on sale again.
  item.isOnSale = true
  await openOnTop(page, '/pages/protocol/privacy/privacy')
  await page.goBack()
  await takeOff()
})

test('the code on a poster leads to the quick purchase of its item, in the name of who shares it', async ({
  page,
  signIn,
  baseURL,
}) => {
  const wasmBinary = (await readFile('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm')).buffer
  // The reader's WebAssembly is handed over from disk, so the library need not fetch it.
  // fireImmediately makes the call return a promise, and awaiting it means the reader is ready
  // before it is used.
  await prepareZXingModule({ overrides: { wasmBinary: wasmBinary as ArrayBuffer }, fireImmediately: true })
  await signIn('buyer01')
  await page.goto('/#/pages/goods-management/generateqr/generateqr?type=2&uid=6&cid=3&gid=1004&shopid=301')
  const download = page.waitForEvent('download')
  await button(page, '保存到手机上').click()
  const [code] = await readBarcodes(await readFile(await (await download).path()))
  // gid=1004 becomes id and cid=3 becomes chainid, but uid=6 is not carried over: userid=5 and the
  // phone number belong to buyer01, who is signed in.
  const query = 'id=1004&shopid=301&userid=5&chainid=3&sharephone=13800000001&isfast=true'
  expect(code.text).toBe(`${baseURL}/#/pages/goods/goods?${query}`)
})

test('an activity is announced and kept; a sample is nobody’s record', async ({ page, signIn, mall }) => {
  await signIn('owner01')
  await page.goto('/#/pages/find_activity/list')
  await button(page, '新增').click()
  await page.getByLabel('名称').fill('开仓节')
  // Seventeen characters are one above the limit, and the sixteen filled in below are exactly on
  // it, so both sides of the boundary are tried.
  await page.getByLabel('描述').fill('一'.repeat(17))
  await button(page, '提交').click()
  await expect(page.getByLabel('描述')).toHaveAccessibleDescription('最多16个字')
  await page.getByLabel('描述').fill('一'.repeat(16))
  await page.getByLabel('开始时间').fill('2027-02-02T08:00')
  // A month before the start on 2 February, hence refused; 1 March further down is later and
  // passes.
  await page.getByLabel('结束时间').fill('2027-01-01T08:00')
  await button(page, '提交').click()
  await expect(page.getByLabel('结束时间')).toHaveAccessibleDescription('结束时间应晚于开始时间')
  await page.getByLabel('结束时间').fill('2027-03-01T08:00')
  await button(page, '提交').click()
  await expect(page).toHaveURL(/find_activity\/list$/)
  // Exactly one record: the two refused submissions stored nothing, and the sample opened next is
  // not in the store either.
  expect(mall.store.activities.all()).toMatchObject([{ name: '开仓节', shop_id: 301, status: true }])

  await page.getByRole('button', { name: /^双12新低价/ }).click()
  await addPicture(page, '图片文件 上传图片')
  await expect(page.getByRole('button', { name: '更换图片' }).locator('img')).toHaveAttribute(
    'src',
    /\/uploads\/activity\//,
  )
  await button(page, '修改').click()
  await expect(page.getByText('活动不存在')).toBeVisible()
  // Addresses that differ only after the # don't load the document again. Passing through a blank
  // page makes the app start afresh, as from a link.
  await page.goto('about:blank')
  await page.goto('/#/pages/find_activity/edit?id=activity-1')
  await expect(page.getByLabel('名称')).toHaveValue('开仓节')
})

// Three kinds of visitor are turned away: another shop's owner by records that don't exist for
// them, a clerk by permission, and a buyer for not being a merchant.
test('the shop’s pages tell whoever has no business there', async ({ phoneOf }) => {
  const [orders, customer, rival] = [
    await phoneOf('staff02'),
    await phoneOf('buyer01'),
    await phoneOf('owner05'),
  ]
  for (const [path, text] of [
    ['moreshop/info?supplierid=1', '申请不存在'],
    ['shop/staffmanagement/addstaff?id=5', '店员不存在'],
    ['servegoods/order/sendorder?id=5', '订单不存在'],
  ]) {
    // Leaves the document, so that no message from the previous round is still there to satisfy
    // the check.
    await rival.goto('about:blank')
    await rival.goto(`/#/pages/${path}`)
    await expect(rival.getByText(text).first()).toBeVisible()
  }
  for (const path of ['goods-management/list', 'goods-management/add', 'member/list', 'moreshop/moreshop']) {
    await orders.goto('about:blank')
    await orders.goto(`/#/pages/${path}`)
    await expect(orders.getByText('员工无权限')).toBeVisible()
  }
  for (const path of ['goods-management/list', 'member/list', 'account-management/datacenter']) {
    await customer.goto('about:blank')
    await customer.goto(`/#/pages/${path}`)
    await expect(customer.getByText('当前用户不是商家')).toBeVisible()
  }
})
