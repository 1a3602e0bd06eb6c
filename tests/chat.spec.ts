/*
 * Plays conversations between several phones, each signed in to its own account, and checks what
 * each one shows against the messages that are stored. Most tests first wait for the last message
 * of the prepared history, which proves that the room is open, and only then speak, cut the socket
 * or hold back a request. Lines are broken from the server's side or by routing the socket, and
 * requests are delayed, refused or lost by the network helpers. Messages normally go out through
 * `say`, which returns once the chat has taken the text over, not once it has been delivered.
 * Delivery is therefore checked separately, on the other phone or in the store.
 */
import { linesOf } from '../mall/areas/chat/lines'
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { delayAnswer, delayRequest, knowNoKeys, loseRequest, nextRequest, refuse } from './network'
import { button, openOnTop, signInByForm } from './phone'

const room = '/pages/msg/chat/chat?roomid=dc_5-1-0_301-2-0&roomtype=3'
/**
 * The same room from its two sides: `roomid` stays the same, and `ocuid` names the party opposite
 * the one who opens it.
 */
const asCustomer = `${room}&ocuid=301-2-0`
const asShop = `${room}&ocuid=5-1-301`

const field = (page: Page) => page.getByRole('textbox', { name: '消息' })
const rows = (page: Page) => page.getByRole('main').getByRole('listitem')
/**
 * Looked up again at each use, so it moves on to the newest row as messages come in.
 */
const last = (page: Page) => rows(page).last()

/** Taps until the chat takes the message over: it wants a pause after the one before. */
async function say(page: Page, text: string) {
  await field(page).fill(text)
  await expect(async () => {
    // Taps only while the text is still in the field. An empty field means that the message was
    // taken, so a further round can't send it twice. The short time limits make a tap that came
    // too early fail quickly and be tried again.
    if (await field(page).inputValue()) await button(page, '发送').click({ timeout: 1000 })
    await expect(field(page)).toBeEmpty({ timeout: 100 })
  }).toPass()
}

/**
 * Texts from top to bottom as the phone shows them; rows without a text paragraph, such as
 * pictures, are left out.
 */
const order = (phone: Page) => rows(phone).locator('p.text').allTextContents()

test('buyer, staff and owner talk in one room, and hear all that was said while they were cut off', async ({
  page,
  signIn,
  phoneOf,
  mall,
}) => {
  await signIn('buyer01')
  await page.goto(`/#${asCustomer}`)
  const clerk = await phoneOf('staff01')
  const owner = await phoneOf('owner01')
  await Promise.all([clerk, owner].map(phone => phone.goto(`/#${asShop}`)))
  // All three have to be in the room before anyone speaks, or a message could reach a phone as
  // history instead of live.
  for (const phone of [page, clerk, owner]) await expect(last(phone)).toContainText('送人用的')

  await say(clerk, '给您挑好了[OK]')
  // The customer is told only the shop's name, while the owner also sees which member of the staff
  // wrote.
  await expect(last(page)).toContainText('果然鲜生 (客服)')
  await expect(last(owner)).toContainText('果然鲜生 (客服:店长阿青)')
  await expect(last(page).getByAltText('[OK]')).toBeVisible()

  // The clerk's message, just stored, serves as the pattern for the thirty that follow, so they
  // belong to the same room and sender.
  const [shops] = mall.store.messages.all().slice(-1)
  for (const { socket } of linesOf(mall)) socket.terminate()
  // Written to the store while the lines are down. Their times run from 1 to 30 after the
  // pattern's, which fixes the order expected below.
  for (let count = 1; count <= 30; count++)
    mall.store.messages.create({ ...shops, payload: `第${count}句`, timestamp: shops.timestamp + count })
  // Both speak while their phones may still be reconnecting. Each message has to show up exactly
  // once on every phone, whether it comes through the socket or is fetched.
  await Promise.all([say(page, '喂？'), say(owner, '在的')])

  // Forty is enough for the thirty prepared messages and the two spoken ones, with room to spare;
  // the filter below picks out the thirty.
  const said = mall.store.messages.all().slice(-40)
  for (const phone of [page, clerk, owner]) {
    await expect(rows(phone).filter({ hasText: '喂？' })).toHaveCount(1)
    await expect(rows(phone).filter({ hasText: '在的' })).toHaveCount(1)
    // Messages from the time without connection are fetched, and stand in their right order.
    const counted = async () => (await order(phone)).filter(text => text.startsWith('第'))
    // Polled, because the fetched messages may come in later than the two that were just spoken.
    await expect
      .poll(counted)
      .toEqual(said.filter(({ payload }) => payload.startsWith('第')).map(({ payload }) => payload))
  }
  // Thirty and two make 32. Either of the two spoken messages may have come first, but both phones
  // have to agree on which.
  expect((await order(clerk)).slice(-32)).toEqual((await order(page)).slice(-32))
})

test('at a service without idempotency keys a message is stored once, whatever becomes of its echo', async ({
  page,
  signIn,
  mall,
}) => {
  await knowNoKeys(page)
  const frames: string[] = []
  let isLost = false
  // The service gives each message a time of its own, and no echo comes through.
  await page.routeWebSocket(/chat\/orbmart/, socket => {
    const server = socket.connectToServer()
    // With a handler set, Playwright stops passing the server's messages on by itself. This one
    // does nothing, so the page hears nothing back.
    server.onMessage(() => {})
    socket.onMessage(text => {
      const frame = JSON.parse(String(text))
      // Other frames are neither counted nor passed on to the server.
      if (frame.biz_type !== 1) return
      frames.push(frame.payload)
      // The time is shifted by the number of frames so far, by 1 for the first and by 3 for the
      // third, so the page can't recognise its message by the time it gave it. A lost frame is
      // counted above but goes no further.
      if (!isLost) server.send(JSON.stringify({ ...frame, timestamp: frame.timestamp + frames.length }))
    })
  })
  const unsent = page.getByRole('list', { name: '未发送的消息' })
  const stored = () => mall.store.messages.all().filter(({ payload }) => payload === '在吗').length
  // Installed before the page loads, so that the chat's timers follow this clock and the waits
  // below can be skipped.
  await page.clock.install()
  await signIn('buyer01')
  await page.goto(`/#${asCustomer}`)

  await say(page, '在吗')
  await expect.poll(stored).toBe(1)
  // Twelve seconds without an echo. The message is stored, so the chat has to find it there and
  // take it off the unsent list instead of sending it again.
  await page.clock.fastForward(12_000)
  await expect(unsent).toHaveCount(0)
  await expect(last(page)).toContainText('在吗')

  isLost = true
  await say(page, '在吗')
  await expect.poll(() => frames.length).toBe(2)
  await page.clock.fastForward(12_000)
  // This time nothing reached the service, and after the same wait the message is offered for
  // another try.
  await expect(unsent).toContainText('未发送')
  isLost = false
  await button(page, '重试').click()
  await expect.poll(stored).toBe(2)
  await page.clock.fastForward(12_000)
  await expect(unsent).toHaveCount(0)
  // One frame for the first message, one that was lost and one for the tap on 重试. A fourth would
  // mean that the chat repeated something on its own.
  expect(frames).toHaveLength(3)
})

test('a conversation is found or made before the socket opens, and the visit is reported as a form', async ({
  page,
  signIn,
  mall,
}) => {
  // A record from an earlier visit, which is why the visit below is expected to update one and not
  // to add one.
  mall.store.consults.create({ shop_id: 301, user_id: 5, user_type: 1, product_id: 1, lately_time: 1 })
  const item = mall.store.goods.all().find(({ ShopID }) => ShopID === 301)!
  const steps: string[] = []
  page.on('websocket', () => steps.push('socket'))
  page.on('request', request => {
    const name = /(add|update)(ChatSession|LatelyConsult)\w+/.exec(request.url())?.[0]
    // Reduces the content type to one word: `application/x-www-form-urlencoded` is noted as
    // `form`.
    if (name) steps.push(`${name} ${/form|json/.exec(request.headers()['content-type'])}`)
  })
  await signIn('buyer01')
  // Until this answer arrives, the page can't know whether the conversation exists.
  const arrive = await delayAnswer(page, '/getChatSessionList')
  await page.goto('/#/pages/tabBar/msg/msg')
  await expect(rows(page).first()).toBeVisible()
  await openOnTop(page, `${asCustomer}&from=good&goodid=${item.ID}&shopid=301`)
  await expect(last(page)).toContainText('送人用的')
  // The history is already on the screen, so the page has got this far and is holding back the
  // socket alone.
  expect(steps).not.toContain('socket')
  arrive()
  await say(page, '在吗')
  await expect(rows(page).locator('p.text').last()).toHaveText('在吗')
  await page.goBack()
  await expect
    .poll(() => steps.toSorted())
    .toEqual([
      'socket',
      'updateChatSessionEntryTimeById form',
      'updateChatSessionLeaveTimeById form',
      'updateLatelyConsultRecord form',
    ])

  // Empties the array in place, since the listeners above go on writing to this same one.
  steps.length = 0
  await refuse(page, '/addChatSessionNoMsg', '')
  await openOnTop(page, '/pages/msg/chat/chat?roomid=dc_5-1-0_6-1-0&roomtype=1&ocuid=6-1-0')
  await expect(page.getByRole('alert')).toContainText('会话记录插入失败')
  await button(page, '重试').click()
  await say(page, '在吗')
  await expect(rows(page).locator('p.text').last()).toHaveText('在吗')
  // Not sorted, because here the order is the point: a refused attempt, the one after 重试, and only
  // then the socket.
  expect(steps).toEqual(['addChatSessionNoMsg form', 'addChatSessionNoMsg form', 'socket'])
})

test('older messages come in on top, and what is being read stays in its place', async ({
  page,
  signIn,
  mall,
}) => {
  const { messages } = mall.store
  const said = messages.all().filter(({ channel }) => channel === 'dc_5-1-0_301-2-0')
  // Leaves exactly 45 messages in the room, so the loop at the end knows when it has seen them
  // all.
  for (const { ID } of said.slice(0, -45)) messages.delete(ID)
  await signIn('buyer01')
  await page.goto(`/#${asCustomer}`)
  await expect(last(page)).toContainText('送人用的')
  const first = rows(page).first()
  const text = (await first.textContent())!
  await first.scrollIntoViewIfNeeded()
  // Tied to the text and not to the position. `first` moves on to whichever row is on top, while
  // `read` stays with the row that was on top before.
  const read = rows(page).filter({ hasText: text })
  await expect(first).not.toHaveText(text)
  // Older rows have been put above by now. Without a correction of the scroll position they would
  // push this row out of sight.
  await expect(read).toBeInViewport()

  // Each scroll to the top asks for more, until all 45 are there.
  while ((await rows(page).count()) < 45) await first.scrollIntoViewIfNeeded()
  await expect(page.getByText('没有更多消息')).toBeVisible()
})

test('every kind of message arrives and opens', async ({ page, signIn, phoneOf }) => {
  await signIn('buyer01')
  const owner = await phoneOf('owner01')
  await owner.goto(`/#${asShop}`)
  await expect(last(owner)).toContainText('送人用的')
  await page.goto(`/#${asCustomer}`)

  const send = async (what: string, name: string, mimeType: string, buffer: Buffer) => {
    await button(page, '更多').click()
    // Listens before the tap, as the chooser may open at once. It is awaited only after the
    // notice, which can stand in between.
    const chooser = page.waitForEvent('filechooser')
    await button(page, what).click()
    const notice = button(page, '确定')
    // The permission is explained once.
    if (what === '图片') await notice.click()
    await (await chooser).setFiles({ name, mimeType, buffer })
  }
  const picture = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"/>')
  // An unfinished text that has to be still there after the picture was sent, failed and was tried
  // again.
  await field(page).fill('还没写完')
  // The first upload fails, so the picture goes out only after 重试.
  await loseRequest(page, '/ci/ci')
  await send('图片', '草莓.svg', 'image/svg+xml', picture)
  await button(page, '重试').click()
  await last(owner).getByRole('button', { name: '查看图片' }).click()
  await expect(owner.locator('.van-image-preview img')).toBeVisible()
  await owner.goBack()
  await expect(field(page)).toHaveValue('还没写完')

  await send('文件', '../清单**终稿.txt', 'text/plain', Buffer.from('两盒'))
  const file = last(owner).getByRole('button', { name: '清单**终稿.txt' })
  const download = owner.waitForEvent('download')
  await file.click()
  // Only the end of the name is compared, because asterisks needn't survive in the name of a saved
  // file.
  expect((await download).suggestedFilename()).toContain('终稿.txt')

  await send('视频', 'a.mov', 'video/quicktime', Buffer.from('x'))
  await expect(page.getByText('视频只允许mp4文件')).toBeVisible()
})

test('who comes from an item brings it along, and the shop sees what its customer looked at', async ({
  page,
  signIn,
  phoneOf,
  mall,
}) => {
  // Two items of the same shop: the first is looked at now, the second a minute later.
  const [item, next] = mall.store.goods.all().filter(({ ShopID, status }) => ShopID === 301 && status === 2)
  const clerk = await phoneOf('staff01')
  await clerk.goto(`/#${asShop}`)
  await expect(last(clerk)).toContainText('送人用的')
  await signIn('buyer01')
  await page.goto(`/#/pages/goods/goods?id=${item.ID}`)
  await button(page, '客服').click()
  const panel = page.getByRole('region', { name: '最近商品' })
  await expect(panel).toContainText(item.name)
  await panel.getByRole('button', { name: '发给客服' }).click()
  await expect(panel).toBeHidden()
  await last(page).getByRole('button', { name: item.name }).click()
  // The sent item is more than a text: tapping it in the chat leads to its page.
  await expect(page).toHaveURL(new RegExp(`goods/goods\\?id=${item.ID}`))

  await button(clerk, '更多').click()
  await button(clerk, '最近商品').click()
  await expect(clerk.getByRole('region', { name: '最近商品' })).toContainText(item.name)

  // What they come from a minute later counts before the service has heard of it.
  await delayRequest(page, '/updateLatelyConsultRecord')
  // In seconds, and a minute ahead, so this visit is later than the one the service knows about.
  const later = Math.floor(Date.now() / 1000) + 60
  await openOnTop(page, `${asCustomer}&from=good&goodid=${next.ID}&shopid=301&browsetime=${later}`)
  await expect(panel).toContainText(next.name)
  const renewed = nextRequest(page, '/findShop_goods')
  await panel.getByRole('button', { name: '刷新' }).click()
  // The service still has the first item as the latest, since the report is held back. Asking for
  // the second one shows that refreshing keeps to the newer visit.
  expect(new URL((await renewed).url()).searchParams.get('ID')).toBe(String(next.ID))
})

test('a room is closed to others, and one that could not be opened can be tried again', async ({
  page,
  signIn,
  phoneOf,
}) => {
  // The room's number names another buyer, so this account is turned away even with the full
  // address.
  const stranger = await phoneOf('buyer02')
  await stranger.goto(`/#${asCustomer}`)
  await expect(stranger.getByRole('alert')).toHaveText('房间号与用户信息不匹配')
  await openOnTop(stranger, '/pages/msg/chat/chat?roomid=chainGroup_1_5_1_2&roomtype=2')
  await expect(stranger.getByRole('alert')).toHaveText('您不在该聊天中，无法进入')
  // Works for the same shop as the other clerk, but without the right to serve customers.
  const orderClerk = await phoneOf('staff02')
  await orderClerk.goto(`/#${asShop}`)
  await expect(orderClerk.getByRole('alert')).toHaveText('店员无客服权限')

  await signIn('buyer01')
  // Two failures in a row at different stages: the check for entry fails first and brings 重试, then
  // the history fails and brings 点此重试.
  await loseRequest(page, '/checkUserIsAllowEntry')
  await loseRequest(page, '/getChatMsgList')
  await page.goto(`/#${asCustomer}`)
  await button(page, '重试').click()
  await button(page, '点此重试').click()
  await expect(last(page)).toContainText('送人用的')
})

test('who is dismissed in the middle of a chat is told so', async ({ signIn, page, phoneOf }) => {
  const clerk = await phoneOf('staff01')
  await clerk.goto(`/#${asShop}`)
  await expect(last(clerk)).toContainText('送人用的')
  await signIn('owner01')
  await page.goto('/#/pages/shop/staffmanagement/staffmanagement')
  // The first entry has to be the clerk whose chat is open, as the alert on that phone shows.
  await button(page, '删除').first().click()
  await button(page, '确定').click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await field(clerk).fill('我还在吗')
  // Tapped directly, because `say` would go on until the field is empty, which isn't expected of a
  // refused message.
  await button(clerk, '发送').click()
  await expect(clerk.getByRole('alert')).toContainText('请重新登录')
})

test('members of a chain find one another in its group', async ({ page, signIn, phoneOf }) => {
  await signIn('buyer01')
  await page.goto('/#/pages/msg/chat/chat?roomid=chainGroup_1_5_1_1&roomtype=2')
  // The room has to be open here before the other member speaks, so that the message arrives live.
  await expect(page.getByText('还没有消息')).toBeVisible()
  const member = await phoneOf('buyer02')
  await member.goto('/#/pages/msg/chat/chat?roomid=chainGroup_1_5_1_1&roomtype=2')
  await say(member, '大家好')
  await expect(last(page)).toContainText('阿屿')

  await button(page, '更多').click()
  await button(page, '群成员').click()
  await button(page, '群成员 共5人').click()
  // The buyer's own entry in the list, which leads nowhere. The next one opens a room between the
  // two members, with both their numbers in its `roomid`.
  await page.getByRole('button', { name: '小满' }).click()
  await expect(page.getByText('不能和自己聊天')).toBeVisible()
  await page.getByRole('button', { name: '阿屿' }).click()
  await expect(page).toHaveURL(/roomid=dc_5-1-0_6-1-0&roomtype=1/)
})

test('the chat hall answers with what it hears', async ({ page }) => {
  await page.goto('/#/pages/shop/shophome/chathall?name=试试')
  await expect(page.getByRole('heading', { name: '试试' })).toBeVisible()
  await button(page, '表情').click()
  await expect(button(page, '[美女]')).toBeVisible()
  // A tap among the messages closes the emoji panel again.
  await rows(page).first().click()
  await expect(button(page, '[美女]')).toHaveCount(0)
  await field(page).fill('你好[哭]')
  // Installed before sending, so that the delay before the reply runs on this clock and `runFor`
  // can bring it forward.
  await page.clock.install()
  await button(page, '发送').click()
  await expect(last(page).getByAltText('[哭]')).toHaveAttribute('src', /105/)
  await page.clock.runFor(3000)
  await expect(last(page)).toContainText('售后客服008')
  // The reply repeats the text that was sent.
  await expect(last(page)).toContainText('你好')
})

test('what was said behind the back of a chat stays unread', async ({ page, signIn, phoneOf, mall }) => {
  const item = mall.store.goods.all().find(({ ShopID, status }) => ShopID === 301 && status === 2)!
  const owner = await phoneOf('owner01')
  await owner.goto(`/#${asShop}`)
  await expect(last(owner)).toContainText('送人用的')
  await signIn('buyer01')
  await page.goto('/#/pages/tabBar/msg/msg')
  // Both texts have to be in the same row, which singles out this shop among the conversations.
  const chat = rows(page).filter({ hasText: '买家/卖家聊天' }).filter({ hasText: '果然鲜生' })
  await chat.getByRole('button').click()
  await expect(last(page)).toContainText('送人用的')

  // The chat stays open underneath, so it still receives messages that nobody sees.
  await openOnTop(page, `/pages/goods/goods?id=${item.ID}`)
  await expect(page.getByRole('heading', { name: item.name }).first()).toBeVisible()
  await say(owner, '忘了说，今天停发')
  await expect(last(owner)).toContainText('今天停发')
  await button(page, '消息').click()
  await expect(chat.getByLabel('1条未读')).toBeVisible()
  await button(page, '首页').click()
  // The report about leaving has to be answered before the reload. The count shown afterwards then
  // comes from the service, and shows that leaving didn't mark the hidden message as read.
  const left = page.waitForResponse(/updateChatSessionLeaveTimeById/)
  await button(page, '消息').last().click()
  await left
  await page.reload()
  await expect(chat.getByLabel('1条未读')).toBeVisible()

  // What comes while the line is down is not seen either.
  await page.routeWebSocket(/chat\/orbmart/, socket => socket.close())
  // A route applies only to sockets opened after it was set, so the page is loaded anew.
  await page.goto('/')
  await page.goto('/#/pages/tabBar/msg/msg')
  const entered = page.waitForResponse(/updateChatSessionEntryTimeById/)
  await chat.getByRole('button').click()
  await expect(last(page)).toContainText('今天停发')
  // The visit has been reported before the next message is sent, so that message is newer than the
  // entry.
  await entered
  await expect(page.getByText('网络不稳定，正在重新连接…')).toBeVisible()
  const leaving = page.waitForResponse(/updateChatSessionLeaveTimeById/)
  await say(owner, '明天发')
  await expect(last(owner)).toContainText('明天发')
  await page.goBack()
  // The buyer was in the chat when the message was sent but never received it, so the report about
  // leaving mustn't cover it.
  await leaving
  await page.reload()
  await expect(chat.getByLabel('1条未读')).toBeVisible()
})

test('a chat that was read is read in the list too, however late the service hears of it', async ({
  page,
  signIn,
  mall,
}) => {
  const { messages } = mall.store
  // The shop's latest message serves as a pattern, and `channel` is set anew because that message
  // may come from another room.
  const shops = messages.all().findLast(({ from_account }) => from_account === 301)!
  messages.create({ ...shops, channel: 'dc_5-1-0_301-2-0', payload: '到货了' })
  await page.clock.install()
  await signIn('buyer01')
  await page.goto('/#/pages/tabBar/msg/msg')
  const chat = rows(page).filter({ hasText: '到货了' })
  const unread = chat.getByLabel(/未读/)
  await expect(unread).toBeVisible()
  const reports = ['/updateChatSessionEntryTimeById', '/updateChatSessionLeaveTimeById']
  // Holds back the reports of entering and of leaving, so the service goes on counting the message
  // as unread.
  const hear = await Promise.all(reports.map(path => delayRequest(page, path)))
  await chat.getByRole('button').click()
  await expect(last(page)).toContainText('到货了')
  const answers = [/getConversationNewList/, /selectAndInsertNewRecord/].map(path =>
    page.waitForResponse(path),
  )
  await page.goBack()
  // The list has been read again by now, with a count that is out of date.
  await Promise.all(answers)
  // By now the list is read once more, which is still too early.
  for (let seconds = 0; seconds < 3; seconds++) await page.clock.runFor(1000)
  for (const arrive of hear) arrive()
  // Once the reports are through, the badge has to go without another visit.
  await expect(unread).toHaveCount(0)
})

test('what is on its way when a chat closes is sent at the next visit, and dropped only by its user', async ({
  page,
  signIn,
  phoneOf,
}) => {
  const owner = await phoneOf('owner01')
  await owner.goto(`/#${asShop}`)
  await expect(last(owner)).toContainText('送人用的')
  await signIn('buyer01')
  // Read whenever a socket is opened, so changing it leaves an open line alone. That is why the
  // test covers the chat with another page and comes back each time it goes down.
  let isDown = false
  await page.routeWebSocket(
    /chat\/orbmart/,
    socket => void (isDown ? socket.close() : socket.connectToServer()),
  )
  await page.goto('/#/pages/tabBar/msg/msg')
  const chat = rows(page).filter({ hasText: '买家/卖家聊天' }).filter({ hasText: '果然鲜生' })
  const unsent = page.getByRole('list', { name: '未发送的消息' })
  const question = page.getByText('有消息尚未发出，离开后不再发送。是否离开？')

  await chat.getByRole('button').click()
  await expect(last(page)).toContainText('送人用的')
  // The picture stays halfway: uploaded, but without the answer that the chat needs before it can
  // send the message.
  const upload = await delayAnswer(page, '/ci/ci')
  await button(page, '更多').click()
  const chooser = page.waitForEvent('filechooser')
  await button(page, '图片').click()
  await button(page, '确定').click()
  const buffer = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"/>')
  await (await chooser).setFiles({ name: '草莓.svg', mimeType: 'image/svg+xml', buffer })
  await expect(unsent).toContainText('[图片]')
  await page.goBack()
  await expect(question).toBeVisible()
  await button(page, '取消').click()
  // Leaves the chat without going back, so the question doesn't come up and the picture isn't
  // given up.
  await openOnTop(page, '/pages/tabBar/home/home')
  await button(page, '消息').last().click()
  await expect(chat).toBeVisible()
  // The answer comes while the chat is closed; the message goes out at the visit that follows.
  upload()
  await chat.getByRole('button').click()
  await expect(last(owner).getByRole('button', { name: '查看图片' })).toBeVisible()
  await expect(unsent).toHaveCount(0)

  isDown = true
  await openOnTop(page, '/pages/tabBar/home/home')
  await page.goBack()
  await expect(page.getByText('网络不稳定，正在重新连接…')).toBeVisible()
  await say(page, '收到图片了吗')
  // Typed after the message was taken over, so there are two things to keep: one waiting to be
  // sent and one still being written.
  await field(page).fill('还没写完')
  await openOnTop(page, '/pages/tabBar/home/home')
  await button(page, '消息').last().click()
  isDown = false
  await chat.getByRole('button').click()
  await expect(field(page)).toHaveValue('还没写完')
  await expect(last(owner)).toContainText('收到图片了吗')
  await expect(unsent).toHaveCount(0)

  isDown = true
  await openOnTop(page, '/pages/tabBar/home/home')
  await page.goBack()
  await expect(page.getByText('网络不稳定，正在重新连接…')).toBeVisible()
  await say(page, '算了')
  await page.goBack()
  // Only this confirmation drops the waiting message.
  await button(page, '确定').click()
  isDown = false
  await chat.getByRole('button').click()
  await say(page, '谢谢')
  // Arrives over the same line after anything that was still waiting, so once it is here, the
  // count of 0 below isn't merely too early.
  await expect(last(owner)).toContainText('谢谢')
  await expect(rows(owner).filter({ hasText: '算了' })).toHaveCount(0)
})

test('who has to sign in again goes on in their chat, with what they were writing', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('buyer01')
  await page.goto(`/#${asCustomer}`)
  await expect(last(page)).toContainText('送人用的')
  await field(page).fill('还没写完')
  mall.sessions.end(1, 5)
  // Ending the session alone doesn't touch an open socket. Cutting it makes the page connect again
  // and find out.
  for (const { socket } of linesOf(mall)) socket.terminate()
  await expect(page.getByRole('alert')).toContainText('请重新登录')
  await button(page, '去登录').click()
  // Lets the first attempt after signing in fail as well, so the text has to outlast both the
  // sign-in and the retry.
  await loseRequest(page, '/checkUserIsAllowEntry')
  await signInByForm(page, 'buyer01')
  await button(page, '重试').click()
  await expect(field(page)).toHaveValue('还没写完')
  await button(page, '发送').click()
  await expect(last(page)).toContainText('还没写完')
})

test('lists that only the messaging service fills lead an ended session to the sign-in page', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('buyer01')
  await page.goto('/')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  // Ended behind the page's back, so the lists below are opened by a page that still takes itself
  // to be signed in.
  mall.sessions.end(1, 5)
  for (const route of ['/pages/msg/notice/notice?tbIndex=0', '/pages/sendnoti/notilist?accept=3']) {
    await openOnTop(page, route)
    await button(page, '去登录').click()
    await expect(page).toHaveURL(/login\/login$/)
    // Going back without signing in has to offer the button again, not an empty list.
    await page.goBack()
    await expect(button(page, '去登录')).toBeVisible()
  }
  await button(page, '去登录').click()
  await signInByForm(page, 'buyer01')
  // The list left open by the loop fills itself after the sign-in, without being opened again.
  await expect(rows(page).filter({ hasText: '今日新到阳光玫瑰' })).toBeVisible()
})
