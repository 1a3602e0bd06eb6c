/*
 * Plays a buyer's application to join a chain from both sides, the buyer's page and the shop
 * owner's phone, and checks what reaches the server. The first test goes through refusal and
 * approval, the second through admission at once after a purchase. The last one runs for two kinds
 * of server and cuts the connection after the application has been stored. Both the requests in
 * `asked` and the records in the store are counted, to show that a repeated tap doesn't apply
 * twice.
 */
import { expect, test } from './mall'
import { knowNoKeys, nextRequest, refuse } from './network'
import { button, signInByForm } from './phone'

const teas = 2
const chainPage = `/#/pages/aggregatedlink/myinfo?id=${teas}`
const submitted = '已提交申请，符合加盟条件后自动审批'

test('a guest signs in to join a chain, is refused, applies again, and stands among its members', async ({
  page,
  phoneOf,
  asked,
}) => {
  // The dialog must be closed each time, as the next step taps the page behind it.
  const read = async (text: string) => {
    await expect(page.getByRole('dialog')).toContainText(text)
    await page.getByRole('dialog').getByRole('button').click()
  }
  await page.goto(chainPage)
  await button(page, '申请加盟').click()
  await signInByForm(page, 'buyer02')
  // The chain stands once on the way back: there is none to a guest's page.
  await expect(button(page, '回到首页')).toBeVisible()
  const sent = nextRequest(page, '/insertchainapply')
  await button(page, '申请加盟').click()
  await read(submitted)
  const { searchParams } = new URL((await sent).url())
  // The time has to be ten characters of digits and dashes, a space, and eight of digits and
  // colons.
  expect(Object.fromEntries(searchParams)).toMatchObject({
    status: '1',
    way: '1',
    inviter_name: '',
    create_time: expect.stringMatching(/^[\d-]{10} [\d:]{8}$/),
  })
  // From here on, a tap on the pending application may explain itself but must send nothing to the
  // market service.
  const before = asked.length
  await button(page, '加盟申请中').click()
  await read('符合加盟条件后自动入链')
  expect(asked.slice(before).filter(path => path.startsWith('/market/'))).toEqual([])

  const shop = await phoneOf('owner05')
  await shop.goto(`/#/pages/aggregatedlink/linklist?id=${teas}&ver=1`)
  const decide = async (decision: string) => {
    await button(shop, '会员申请').click()
    await shop.getByRole('button', { name: '阿屿' }).click()
    await button(shop, decision).click()
    // Either text shows that the decision has gone through: the list is empty, or the applicant's
    // details are back. Going back earlier could outrun it.
    await expect(shop.getByText('暂无申请').or(shop.getByText('用户昵称：阿屿'))).toBeVisible()
    await shop.goBack()
  }
  await decide('拒 绝')
  await page.reload()
  await button(page, '申请加盟').click()
  await read(submitted)
  await decide('通 过')
  await shop.getByPlaceholder('请输入用户昵称').fill('阿屿')
  await button(shop, '搜索').click()
  await expect(shop.getByRole('article')).toHaveCount(1)

  await page.reload()
  await expect(page.getByText('201人')).toBeVisible()
  await expect(button(page, '申请加盟')).toHaveCount(0)
})

test('who has bought enough already is let in at once, also when a missing application is an error', async ({
  page,
  signIn,
  mall,
}) => {
  const [purchase] = mall.store.chainPurchases.all()
  // The copied purchase gives user 6 one piece in this chain. That is enough for the application
  // to be sent with status 2 instead of the 1 in the test above.
  mall.store.chainPurchases.create({ ...purchase, chain_id: teas, user_id: 6, pieces: 1 })
  await signIn('buyer02')
  await refuse(page, '/getuserapply', '暂无申请', 2)
  await page.goto(chainPage)
  const sent = nextRequest(page, '/insertchainapply')
  await button(page, '申请加盟').click()
  expect(new URL((await sent).url()).searchParams.get('status')).toBe('2')
  await page.getByRole('dialog').getByRole('button').click()
  await expect(page.getByText('申请已通过')).toBeVisible()
  await expect(page.getByText('201人')).toBeVisible()
  await expect(button(page, '申请加盟')).toHaveCount(0)
})

for (const [server, hide] of [
  ['that knows idempotency keys', () => {}],
  ['that knows none', knowNoKeys],
] as const)
  test(`an application whose answers are lost is made once at a server ${server}`, async ({
    page,
    signIn,
    mall,
    asked,
  }) => {
    await hide(page)
    await signIn('buyer02')
    await page.goto(chainPage)
    let isCutOff = false
    await page.route('**/insertchainapply*', async route => {
      // The application reaches the server, and its answer is then thrown away. From that moment
      // the lookup fails too, so the page can't find out that it was stored.
      await route.fetch()
      isCutOff = true
      await route.abort()
    })
    // Unlike `continue`, `fallback` hands the request on to routes set earlier, such as those of
    // `hide`.
    await page.route('**/getuserapply*', route => (isCutOff ? route.abort() : route.fallback()))
    await button(page, '申请加盟').click()
    await expect(page.getByText('网络异常，请稍后重试')).toBeVisible()
    const sent = () => asked.filter(path => path.endsWith('/insertchainapply')).length
    const before = sent()
    isCutOff = false
    await button(page, '申请加盟').click()
    await expect(page.getByRole('dialog')).toContainText(submitted)
    // With the line back, the second tap finds the stored application and sends no further one.
    expect(sent()).toBe(before)
    expect(mall.store.chainApplications.all().filter(({ user_id }) => user_id === 6)).toHaveLength(1)
  })
