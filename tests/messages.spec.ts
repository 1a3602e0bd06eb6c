/*
 * Checks who gets a message, and when it stops counting as unread. Mostly one phone pays, writes
 * or publishes while others at the same mall look at their lists; the store is edited directly
 * where a test needs a certain starting point. Whether something was read is judged after going
 * back to the list, since the dot or the number there has to follow what was opened. Before a test
 * expects something to be absent, it usually waits for a row that must be there, as a list that is
 * still loading would pass too.
 */
import type { Page } from '@playwright/test'
import { orderStatus } from '../src/features/order/records'
import { expect, test } from './mall'
import { answer, delayAnswer, nextRequest, refuse } from './network'
import { decide, goPay } from './payment'
import { button, openOnTop, toEnd } from './phone'

const tab = '/#/pages/tabBar/msg/msg'
/**
 * The text may be any part of the row. `第1条旧闻` still doesn't find `第15条旧闻`, because 条 has to
 * follow the 1 directly. A pattern may match several rows, which suits a count of zero.
 */
const row = (page: Page, name: string | RegExp) => page.getByRole('listitem').filter({ hasText: name })
const dot = (page: Page, name: string | RegExp) => row(page, name).getByRole('img', { name: '未读' })

test('what a buyer pays for is told to those who look after the orders, until they have read it', async ({
  page,
  signIn,
  phoneOf,
  passTime,
  mall,
}) => {
  const [owner, clerk] = [await phoneOf('owner01'), await phoneOf('staff02')]
  mall.store.assistants.update(6, { role: '3' })
  const icon = owner.getByRole('button', { name: /^消息/ }).first()
  await owner.goto(tab)
  await expect(row(owner, '交易通知')).toBeVisible()
  await expect(dot(owner, '交易通知')).toHaveCount(0)

  // Moves the mall two seconds on, so that the payment is clearly later than the owner's look at
  // the list and counts as new.
  passTime(2000)
  await signIn('buyer01')
  const order = mall.store.orders
    .all()
    .find(({ status, ShopID, userID }) => status === orderStatus.unpaid && ShopID === 301 && userID === 5)!
  await page.goto(`/#/pages/pay/payment/payment?orderid=${order.ID}`)
  await decide(await goPay(page), /^支付 ¥/)
  await expect(page).toHaveURL(/pay\/success/)

  await button(owner, '首页').click()
  await expect(icon).toHaveAccessibleName('消息，有未读')
  await button(owner, '消息').last().click()
  await expect(row(owner, '交易通知')).toContainText('买家已付款')
  await expect(dot(owner, '交易通知')).toBeVisible()
  await clerk.goto(tab)
  // This row shows that the clerk's list has loaded. Without it the count of zero below would also
  // hold for an empty page.
  await expect(row(clerk, '春季配送')).toBeVisible()
  await expect(row(clerk, '交易通知')).toHaveCount(0)

  // The same locator serves two pages: the first click opens the list of trade messages, where
  // this one is still unread, and the second opens the order itself. Hence also the two steps
  // back.
  await row(owner, '买家已付款').getByRole('button').click()
  await expect(dot(owner, '买家已付款')).toBeVisible()
  await row(owner, '买家已付款').getByRole('button').click()
  await expect(owner).toHaveURL(new RegExp(`orderdetails\\?orderid=${order.ID}$`))
  await owner.goBack()
  await owner.goBack()
  await expect(row(owner, '交易通知')).toBeVisible()
  await expect(dot(owner, '交易通知')).toHaveCount(0)
})

test('what a customer writes is counted until somebody of the shop has read it', async ({
  page,
  signIn,
  phoneOf,
}) => {
  const [owner, clerk] = [await phoneOf('owner01'), await phoneOf('staff01')]
  await owner.goto(tab)
  await row(owner, '小满').getByRole('button').click()
  // What was not shown is not read.
  await expect(owner.getByText('送人用的')).toBeVisible()
  await owner.goBack()
  await expect(row(owner, '小满')).toBeVisible()
  await expect(row(owner, '小满').getByLabel(/条未读/)).toHaveCount(0)

  await signIn('buyer01')
  await page.goto(tab)
  await row(page, '买家/卖家聊天').filter({ hasText: '果然鲜生' }).getByRole('button').click()
  await page.getByRole('textbox', { name: '消息' }).fill('还有草莓吗？')
  await button(page, '发送').click()
  await expect(row(page, '还有草莓吗？')).toBeVisible()

  for (const phone of [owner, clerk]) {
    // Going to `/` loads the app anew, while a change after `#` alone would keep the loaded
    // document and perhaps its old numbers.
    await phone.goto('/')
    await phone.goto(tab)
    await expect(row(phone, '还有草莓吗？').getByLabel('1条未读')).toBeVisible()
  }
  // Reading counts for the shop and not for the person: the clerk opens the conversation, and the
  // owner's number has to vanish as well.
  await row(clerk, '小满').getByRole('button').click()
  await expect(clerk.getByText('还有草莓吗？')).toBeVisible()
  await owner.goto('/')
  await owner.goto(tab)
  await expect(row(owner, '还有草莓吗？')).toBeVisible()
  await expect(row(owner, '小满').getByLabel(/条未读/)).toHaveCount(0)
})

test('a shop tells its followers something, and nobody else', async ({
  page,
  signIn,
  phoneOf,
  mall,
  passTime,
}) => {
  const [follower, other] = [await phoneOf('buyer02'), await phoneOf('supplier01')]
  // User 7 follows shop 301 at the start. Without this record `other` is somebody who doesn't
  // follow, as the refusals at the end require.
  const unfollowed = mall.store.follows
    .all()
    .find(({ user_id, shop_id }) => user_id === 7 && shop_id === 301)!
  mall.store.follows.delete(unfollowed.ID)
  passTime(2000)
  await signIn('owner01')
  await page.goto('/#/pages/sendnoti/notilist')
  await button(page, '发布').click()
  // The list and the form both have a button 发布; the last one belongs to the form that was opened
  // on top.
  await button(page, '发布').last().click()
  await expect(page.getByRole('alert')).toHaveText('请输入')
  await page.getByPlaceholder(/请输入标题/).fill('明早第一批樱桃')
  await page.getByLabel('关注用户').check()
  await page.getByPlaceholder(/请输入正文/).fill('八点开抢，每人限两盒。')
  await page.getByRole('switch', { name: '是否在正文下显示链接' }).click()
  // A link has to begin with http, so this one is turned down and the form stays open with all
  // that was typed.
  await page.getByPlaceholder(/请输入链接/).fill('javascript:alert(1)')
  await button(page, '发布').last().click()
  await expect(page.getByRole('alert')).toContainText('http')
  await page.getByPlaceholder(/请输入链接/).fill('https://example.com/cherry')
  await button(page, '发布').last().click()
  await expect(page).toHaveURL(/notilist$/)

  const following = '/#/pages/sendnoti/notilist?accept=3'
  await follower.goto(following)
  await expect(row(follower, '今日新到阳光玫瑰')).toBeVisible()
  // A new message starts out hidden. Followers must not see it before the shop switches it to 显示,
  // which happens on the owner's page next.
  await expect(row(follower, '明早第一批樱桃')).toHaveCount(0)
  await expect(row(page, '明早第一批樱桃')).toContainText('隐藏')
  await button(page, '明早第一批樱桃：更多').click()
  await page.getByText('切换显示状态').click()
  await button(page, '确定').click()
  await expect(row(page, '明早第一批樱桃')).toContainText('显示')

  await follower.reload()
  await expect(dot(follower, '明早第一批樱桃')).toBeVisible()
  await row(follower, '明早第一批樱桃').getByRole('button').click()
  await row(follower, '明早第一批樱桃').getByRole('button').click()
  await expect(button(follower, 'https://example.com/cherry')).toBeVisible()
  await follower.goBack()
  await follower.goBack()
  await expect(row(follower, '明早第一批樱桃')).toBeVisible()
  await expect(dot(follower, '明早第一批樱桃')).toHaveCount(0)

  await other.goto('/#/pages/sendnoti/exclunoti?shopid=301&accept=3')
  await expect(other.getByText('您未关注该店铺')).toBeVisible()
  // The newest notice is the one just published. Its direct address has to refuse just as the
  // shop's list does, or knowing an ID would be enough to read it.
  const { ID } = mall.store.notices.all().at(-1)!
  await openOnTop(other, `/pages/sendnoti/notiinfo?id=${ID}`)
  await expect(other.getByRole('main').getByText(/无权查看/)).toBeVisible()
  await expect(other.getByText('八点开抢')).toHaveCount(0)
})

test('many conversations go on as they are scrolled, and open in place', async ({ page, signIn, mall }) => {
  const { messages, conversations, buyers } = mall.store
  const [pattern] = messages.all()
  for (let id = 1000; id < 1500; id++) {
    buyers.create({ nickname: `客人${id}` })
    const channel = `dc_${id}-1-0_301-2-0`
    // The times run from 1000 to 1499, one for each conversation, so no two of them tie and the
    // order stays the same between two loads.
    messages.create({ ...pattern, channel, from_account: id, payload: `问题${id}`, timestamp: id })
    conversations.create({ channel, channel_type: 3, side: '301-2-0', read: 0, entered: 0, left: 0 })
  }
  await signIn('owner01')
  await page.goto(tab)
  await expect(row(page, '小满')).toBeVisible()
  // Each round scrolls to the present end and leaves the page one frame to add rows. The loop ends
  // with more than 300 of them; if the list stopped growing earlier, only the test's time limit
  // would end it.
  await page.getByRole('main').evaluate(async main => {
    while (main.querySelectorAll('li').length <= 300) {
      main.scrollTo(0, main.scrollHeight)
      await new Promise(requestAnimationFrame)
    }
  })
  const wanted = row(page, '问题1300')
  await wanted.scrollIntoViewIfNeeded()
  await wanted.getByRole('button').click()
  await expect(page).toHaveURL(/msg\/chat/)
  await page.goBack()
  // Going back has to restore both the rows loaded by scrolling and the position. A list that
  // began again at the top would not have this row in view.
  await expect(wanted).toBeInViewport()
})

test('a guest reads what is for everyone; a list that fails says so and comes at a tap', async ({
  page,
  signIn,
  mall,
}) => {
  await page.goto(tab)
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await expect(row(page, '所有用户')).toHaveCount(1)
  await row(page, '所有用户').getByRole('button').click()
  await expect(row(page, '橙屿商城全新上线')).toBeVisible()
  await page.goBack()
  await button(page, '交易通知').click()
  await expect(page).toHaveURL(/login\/login$/)

  await signIn('buyer01')
  await refuse(page, '/getConversationNewList', '服务繁忙', 2)
  await page.goto('/')
  await page.goto(tab)
  await button(page, '点此重试').click()
  await expect(row(page, '零食研究所')).toBeVisible()

  await expect(page.locator('.goods-card').first()).toBeVisible()
  // Renames all goods behind the page's back. A tap on the tab that is already open has to fetch
  // them again, or the old names would stay.
  for (const { ID } of mall.store.goods.all()) mall.store.goods.update(ID, { name: '刚上架的新品' })
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '消息' }).click()
  await expect(page.locator('.goods-card').first()).toContainText('刚上架的新品')
})

for (const [where, path, title] of [
  ['on its page', '/pages/shop/shophome/shopmsg?shopid=301', '营业时间调整'],
  ['among those that they follow', '/pages/sendnoti/notilist?accept=3', '今日新到阳光玫瑰'],
])
  test(`who has looked at a shop's newest messages finds no red dot at the older ones ${where}`, async ({
    page,
    signIn,
    mall,
  }) => {
    const told = mall.store.notices.all().find(notice => notice.title === title)!
    // All are newer than the sign-in.
    told.create_time = Math.floor(Date.now() / 1000) + 3600
    // Each notice is a minute older than the one before. The fifteenth lies 900 seconds behind
    // `told`, thus still 2700 seconds ahead of now and later than the sign-in, so that it would be
    // unread by itself.
    for (let minute = 1; minute <= 15; minute++) {
      const create_time = told.create_time - minute * 60
      mall.store.notices.create({ ...told, title: `第${minute}条旧闻`, create_time })
    }
    await signIn('buyer01')
    await page.goto(`/#${path}`)
    await expect(dot(page, '第1条旧闻')).toBeVisible()
    await row(page, title).getByRole('button').click()
    await expect(page).toHaveURL(/exclunoti/)
    await expect(row(page, '第1条旧闻')).toBeVisible()
    await page.goBack()
    await expect(dot(page, title)).toHaveCount(0)
    // The older messages are loaded only now, after the newest has been read. They must come
    // without a dot, although they have not been opened one by one.
    await toEnd(page)
    await expect(row(page, '第15条旧闻')).toBeVisible()
    await expect(dot(page, /旧闻/)).toHaveCount(0)
  })

test('what comes when its reader has left stays unread', async ({ page, signIn, mall }) => {
  const told = mall.store.notices.all().find(({ title }) => title === '春季配送时效说明')!
  told.create_time = Math.floor(Date.now() / 1000) + 3600
  await signIn('buyer01')
  await page.goto(tab)
  await expect(dot(page, told.title)).toBeVisible()
  const arrive = await delayAnswer(page, '/getnotificationlist')
  // Starts listening before the click, since a request sent earlier than that would be missed.
  const asked = nextRequest(page, '/getnotificationlist')
  await row(page, told.title).getByRole('button').click()
  const late = await asked
  await page.goBack()
  await expect(page).toHaveURL(/tabBar\/msg/)
  arrive()
  // Waits until the late answer is really there. Looking sooner would prove nothing, as the answer
  // could still mark the message as read afterwards.
  await late.response()
  await row(page, told.title).getByRole('button').click()
  await expect(dot(page, told.title)).toBeVisible()
})

test('a shop reads its own messages from the newest on, and a link as it was written', async ({
  page,
  signIn,
  mall,
}) => {
  // A notice keeps `shop_id` as text, unlike the follows above; a comparison with the number 301
  // would find none.
  const own = mall.store.notices.all().filter(({ shop_id }) => shop_id === '301')
  mall.store.notices.update(own[0].ID, { hrefs: 'www.example.com/hours' })
  await answer(page, '/shopnotification', { list: own })
  await signIn('owner01')
  await page.goto('/#/pages/sendnoti/notilist')
  const rows = page.getByRole('main').getByRole('listitem')
  // The answer gives the notices in the store's order, whose first one carries the link. That one
  // is expected last here, so the page has to do the sorting itself.
  await expect(rows.first()).toContainText('今日新到阳光玫瑰')
  await expect(rows.last()).toContainText('营业时间调整')
  await rows.last().getByRole('button').first().click()
  await expect(page.getByText('www.example.com/hours')).toBeVisible()
})
