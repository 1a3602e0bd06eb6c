/*
 * Follows the members of a sales chain through the pages that list them: searching, opening teams
 * and orders, unread messages, chats and refusals. Rows of `chainKeys` form the tree, each naming
 * its `father`, and the tests pick their people from it by position. Answers are replaced, lost or
 * delayed to bring about states that the store alone would not give. `dashboard` is the list of
 * members that several tests start from.
 */
import { answer, delayAnswer, loseRequest } from './network'
import { expect, test } from './mall'
import { button } from './phone'

const teas = 2
const dashboard = `/#/pages/aggregatedlink/linklist?id=${teas}&ver=1`

test('a member finds whom they have brought, and steps back sheet by sheet', async ({
  page,
  signIn,
  mall,
}) => {
  const nodes = mall.store.chainKeys.all().filter(({ chain_id }) => chain_id === teas)
  const own = nodes.find(({ user_id }) => user_id === 5)!
  // Picks three generations: the buyer's own place, a child that has children itself, and one of
  // those. If 1 is the father of 2 and 2 of 3, `below` is 2 and `furthest` is 3.
  const below = nodes.find(({ father, ID }) => father === own.ID && nodes.some(row => row.father === ID))!
  const furthest = nodes.find(({ father }) => father === below.ID)!
  const nameOf = ({ user_id }: typeof own) => mall.store.buyers.find(user_id)!.nickname!

  await signIn('buyer01')
  await page.goto(`${dashboard}&chainuserid=${own.ID}`)
  await page.getByRole('tab', { name: '分销商' }).click()

  await page.getByPlaceholder('请输入用户昵称').fill('没有这个人')
  // Set right before the search, so that it is the search that fails and not the opening of the
  // page.
  await loseRequest(page, '/user/queryChainUserList1')
  await button(page, '搜索').click()
  await expect(page.getByText('加载失败，请检查网络')).toBeVisible()
  await expect(page.getByRole('article'), 'nobody stands there as if found').toHaveCount(0)
  await button(page, '点此重试').click()
  await expect(page.getByText('没有符合条件的成员')).toBeVisible()

  await page.getByPlaceholder('请输入用户昵称').fill(nameOf(below))
  await button(page, '搜索').click()
  await page.getByRole('article').getByRole('button', { name: '成员列表' }).first().click()
  const team = page.getByRole('dialog', { name: `${nameOf(below)}的成员列表` })
  const card = team.getByRole('article').filter({ hasText: nameOf(furthest) })
  // The list is compared as a whole, so a third button such as 成员列表 would fail here: the team of
  // somebody this far down can't be opened.
  await expect(card.getByRole('button')).toHaveText(['购买列表', '账户情况'])
  await card.getByRole('button', { name: '购买列表' }).click()
  const orders = page.getByRole('dialog', { name: `${nameOf(furthest)}的购买列表` })
  await expect(orders.getByText(/^订单号：/)).toHaveCount(1)
  // Back closes only the topmost sheet. The team below it has to stay until the second step back.
  await page.goBack()
  await expect(orders).toBeHidden()
  await expect(team).toBeVisible()
  await page.goBack()

  await button(page, '网商信息').click()
  await expect(page.getByText('团队榜单')).toBeVisible()
  // Takes the buyer out of the chain while another page lies on top, so that the list finds out
  // only on return. `filter` has made an array of its own, which deleting does not disturb.
  for (const { ID } of nodes.filter(({ user_id }) => user_id === 5)) mall.store.chainKeys.delete(ID)
  await page.goBack()
  await expect(page.getByText('已不在该链路中').first()).toBeVisible()
})

test('what is unread stays marked when the answer to an earlier search comes late', async ({
  page,
  signIn,
  mall,
}) => {
  const member = mall.store.chainKeys.all().find(({ chain_id, father }) => chain_id === teas && !father)!
  const { nickname } = mall.store.buyers.find(member.user_id)!
  await signIn('owner05')
  const conversations = '/getChatConversationNewListForChainRelative'
  // The room of this member with shop 305, built in the form that the address of a chat has in the
  // next test.
  const channel = `dc_${member.user_id}-1-0_305-2-0`
  await answer(page, conversations, { list: [{ channel, unread_count: 7 }] })
  await page.goto(dashboard)
  // `exact` keeps other texts that merely contain a 7 from matching.
  const unread = page.getByRole('article').filter({ hasText: nickname }).getByText('7', { exact: true })
  await expect(unread).toBeVisible()

  await page.getByPlaceholder('请输入用户昵称').fill(nickname!)
  const arrive = await delayAnswer(page, conversations)
  await button(page, '搜索').click()
  await expect(page.getByRole('article')).toHaveCount(1)
  await expect(unread).toBeVisible()
  const late = page.waitForResponse(response => response.url().includes(conversations))
  arrive()
  // `finished` waits for the whole body, and the frame after it gives the page a chance to draw.
  // Checked any sooner, the mark could still be there only because nothing had happened yet.
  await (await late).finished()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect(unread).toBeVisible()
})

test('a new chat is opened with a direct member alone', async ({ page, signIn }) => {
  await signIn('owner05')
  await answer(page, '/getChatConversationNewListForChainRelative', { list: [] })
  await page.goto(dashboard)
  const chat = page.getByRole('button', { name: /^和.*聊天$/ }).first()
  // Names user 6 as the one above the member, who is thus not directly below the owner.
  // `unrouteAll` later removes this answer, and the same button must then open the chat.
  await answer(page, '/getChainFatherUser', { list: { ID: 6, chain_key_id: 9 } })
  await chat.click()
  await expect(page.getByRole('alert')).toHaveText('该成员不是直属下级，暂不能聊天')
  await page.unrouteAll()
  await chat.click()
  await expect(page).toHaveURL(/chat\/chat\?roomid=dc_\d+-1-0_305-2-0/)
})

// A buyer, the owner of another shop, and the right owner with no chain in the address: each is to
// read a reason of their own.
for (const [account, query, reason] of [
  ['buyer02', `id=${teas}&ver=1`, '您不能查看该成员'],
  ['owner01', `id=${teas}&ver=1`, '只能查看自己店铺的链路'],
  ['owner05', '', '链不存在'],
])
  test(`who can't see a chain's members reads why: ${reason}`, async ({ page, signIn }) => {
    await signIn(account)
    await page.goto(`/#/pages/aggregatedlink/linklist?${query}`)
    await expect(page.getByText(reason)).toBeVisible()
  })

test('figures of a chain that were lost are asked for again, and nothing floats over its sort bar', async ({
  page,
}) => {
  for (const answer of ['queryChainUserList1', 'getChainUserPaidList'])
    await loseRequest(page, `/user/${answer}`)
  await page.goto(`/#/pages/aggregatedlink/myinfo?id=${teas}`)
  await expect(page.getByText('敬请加入'), 'a seat that could not be read is not free').toHaveCount(0)
  // One tap has to bring back both figures, although two separate requests were lost.
  await button(page, '点此重试').click()
  await expect(page.getByText('200人')).toBeVisible()
  await expect(page.getByText('1379.4元')).toBeVisible()
  // A tap where the column stands: `click` would scroll it free of what covers it.
  const column = (await button(page, '价格').boundingBox())!
  // Taps the middle of the box, whatever lies there: for a box at 100 that is 60 wide, x is 130.
  // Anything floating above would take the tap, and the sort order would not change.
  await page.touchscreen.tap(column.x + column.width / 2, column.y + column.height / 2)
  await expect(page.getByRole('button', { name: '价格，从低到高' })).toBeVisible()
})

test('an address that names a third category shows the chain goods of all of them', async ({ page }) => {
  const asked: string[] = []
  // Listens before the page is opened, so that the first request is caught as well.
  page.on('request', request => request.url().includes('getChainCategoriesList') && asked.push(request.url()))
  await page.goto('/#/pages/goods/goods-list/chaingoods-list?fid=100&sid=101&tid=102')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  expect(asked[0]).toContain('second_id=101')
  expect(asked.join()).not.toContain('third_id')
})
