/*
 * Drives the mall's sign-in, registration and password pages in a browser, and checks what the
 * page says as well as what stays behind in the stored session and the store's tables. A test
 * usually opens a page, fills in a form through the helpers at the top, submits it and waits for a
 * route or a dialog. Since redirects and dialogs come after a delay, those helpers run the page's
 * clock forward between one look and the next. Other tests first lose or hold back an answer, or
 * let the session run out, and then follow where the browser history leads. Whatever disturbs the
 * network has to be set up before the tap that sends the request.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { delayAnswer, loseAnswer } from './network'
import { button, openOnTop, sessionRecord, signInByForm, toSay } from './phone'

/**
 * Registrations use this by default, and it is also what `buyer01` is signed in with by hand
 * further down, so it has to stay equal to that account's password in the store.
 */
const password = 'orange123'
/**
 * Begins with `/#`, so `loginPage.slice(2)` gives the bare route `/pages/login/login` that
 * `arrive` compares with.
 */
const loginPage = '/#/pages/login/login'

/**
 * A locator looks the dialog up anew at each use, so a constant holding it can serve for several
 * dialogs that open one after another.
 */
const question = (page: Page) => page.getByRole('dialog')

/** Lets the page's own time run until it has moved on. */
async function arrive(page: Page, route: string) {
  // The route is everything behind the `#`, query included, so `/pages/goods/goods?id=7` has to
  // match as a whole and with its parameters in that order. Running half a second per try brings a
  // delayed redirect about without waiting for it in real time.
  await expect(async () => {
    await page.clock.runFor(500)
    expect(new URL(page.url()).hash.slice(1)).toBe(route)
  }).toPass({ timeout: 30_000 })
}

/** Lets the page's own time run until a dialog says this. */
const hear = (page: Page, text: string) =>
  expect(async () => {
    // The inner timeout is short, so that a look that comes too early costs 100 ms before the next
    // half second is run. A dialog that is not open yet counts as one more failed try.
    await page.clock.runFor(500)
    await expect(question(page)).toContainText(text, { timeout: 100 })
  }).toPass()

/**
 * Needs a page with both fields on it. It types the code after the notice and the countdown have
 * appeared, so the request has been answered by then. The countdown is left running, which matters
 * to a test that wants a second code on the same page.
 */
async function getCode(page: Page, mobile: string) {
  await page.getByPlaceholder('请输入手机号').fill(mobile)
  await button(page, '获取验证码').click()
  await expect(page.getByText('5分钟内有效').first()).toBeVisible()
  await expect(page.getByText('重新获取')).toBeVisible()
  await page.getByPlaceholder('请输入验证码').fill('123456')
}

/**
 * Leaves the agreement and the submitting to the caller, who may want to disturb the network in
 * between. Placeholders match by part of their text, but `请输入密码` is not contained in `请再次输入密码`, so
 * each password line still finds one field.
 */
async function fillRegistration(page: Page, account: string, mobile: string, secret = password) {
  await page.getByPlaceholder('请输入账号').fill(account)
  await page.getByPlaceholder('请输入密码').fill(secret)
  await page.getByPlaceholder('请再次输入密码').fill(secret)
  await getCode(page, mobile)
}

/**
 * Returns right after the tap. The caller has to wait for the outcome with `hear` or `arrive`.
 */
async function register(page: Page, account: string, mobile: string) {
  await fillRegistration(page, account, mobile)
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '立即注册').click()
}

// Has to come before the first navigation, so that the app's timers and dates are taken from the
// controlled clock from the start. That clock also goes on by itself; `runFor` adds to it.
test.beforeEach(({ page }) => page.clock.install())

test('a buyer signs in by password, after accepting the agreements, and lands on home', async ({
  page,
  mall,
}) => {
  await page.goto(loginPage)
  await page.getByPlaceholder('请输入账号/手机号').fill('buyer01')
  await page.getByPlaceholder('请输入密码').fill('wrong123')
  await button(page, '登 录').click()
  // The agreement has not been ticked, so the tap above is met with a request for consent.
  // Agreeing carries on with the same submission, and that is when the wrong password is refused.
  await button(page, '同意').click()
  await expect(page.getByRole('alert')).toHaveText('账号或密码错误')

  // A name may look like a number.
  const username = '138-0000-0009'
  // Without its hyphens this is the eleven-digit 13800000009. A sign-in that tidied the field as
  // if it were a phone number would look for the wrong buyer.
  mall.store.buyers.update(5, { username })
  await signInByForm(page, username)
  await arrive(page, '/pages/tabBar/home/home')
  // Token, time and user are taken out because they need checks of their own; what remains is
  // compared as one record.
  const { utoken, lastLogin, userInfo, ...rest } = await sessionRecord(page)
  // The pattern is not anchored, so a token of twenty or more characters passes.
  expect(utoken).toMatch(/.{20}/)
  // `lastLogin` is in seconds and `Date.now()` in milliseconds, hence the division. The difference
  // is limited from above alone, so a time stamped slightly ahead, after `arrive` has run the
  // page's clock forward, passes too.
  expect(Date.now() / 1000 - lastLogin).toBeLessThan(60)
  expect(userInfo).toMatchObject({ ID: 5, username })
  expect(rest).toMatchObject({
    uid: 5,
    userType: 1,
    shopID: 301,
    shopInfo: { ID: 301, avatar: expect.stringContaining('/pictures/') },
    selectAddress: expect.anything(),
    isSwitch: true,
    noticeTempTimeRecord: expect.objectContaining({ '0-1': expect.anything() }),
  })
})

test('a new number signs in by code: an account, a gift, and a hint to change the password', async ({
  page,
}) => {
  await page.goto(loginPage)
  await page.getByRole('tab', { name: '手机号登录' }).click()
  // The same number as 13911110001, written with country code, space and hyphens; the form has to
  // take it like that.
  await getCode(page, '+86 139-1111-0001')
  // The phone's clock is put right, whichever way it was wrong.
  for (const wrong of [3_600_000, -3_600_000]) await page.clock.setSystemTime(Date.now() + wrong)

  // The page stands still while the code is looked up in another app. The clock also goes by itself, and some
  // seconds are left for that.
  await page.clock.fastForward(51_000)
  // A single digit in the brackets means fewer than ten seconds: 51 of the 60 are gone, which
  // leaves 9 or a little less. Had the countdown followed the changed date, it would have ended at
  // the hour forward or shown thousands of seconds after the hour back.
  await expect(page.getByText(/重新获取\(\d\)/)).toBeDisabled()
  // While the phone sleeps, only its own clock goes on.
  await openOnTop(page, '/pages/user/setting/about')
  await expect(page).toHaveTitle('关于橙屿')
  // The second of the two corrections left the page's date an hour slow, so this moves it on by
  // some 59 minutes without firing a timer. On the way back the countdown therefore has to be
  // judged by the date, or the button would stay disabled.
  await page.clock.setSystemTime(Date.now())
  await page.goBack()
  await expect(button(page, '获取验证码')).toBeEnabled()

  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录/注 册').click()
  const dialog = question(page)
  await hear(page, '注册成功！您的初始密码为123456')
  await expect(dialog).toContainText('已成功领取新人积分签到福利')
  await dialog.getByRole('button', { name: '确定' }).click()
  await arrive(page, '/pages/tabBar/user/userinfo')
})

test('a gift that is long in coming holds up no new buyer, and they hear of it once it is there', async ({
  page,
}) => {
  await page.goto('/#/pages/login/register')
  // Holds the gift's answer back until the returned function is called. It has to be in place
  // before the registration sends its requests.
  const arrived = await delayAnswer(page, '/createNewUserSign')
  await register(page, 'roads03', '13911110007')
  await arrive(page, '/pages/tabBar/home/home')
  await page.clock.runFor(10_000)
  // Checked before the answer is let go; otherwise the message at the end would not show that the
  // page had waited for it.
  await expect(page.getByText('已成功领取新人积分签到福利')).toHaveCount(0)
  arrived()
  await toSay(page, '已成功领取新人积分签到福利')
})

/** What a new buyer brings to themselves and to the friend whose coupon they have followed. */
const credits = ['createinvite', 'updateNewUserHelp', 'createNewUserOrder', 'createNewUserSign']
/**
 * The link as the friend shares it: `userid=5` is the friend, who turns up again as `share_id: 5`
 * in the invite checked below.
 */
const shared = '?couponid=6&shopid=301&userid=5'
/**
 * `on` is the page to start from, the sign-in page if left out, and `endpoint` is the request
 * whose answers get lost. `begin` fills in what is needed and runs once, while `tap` submits and
 * runs twice, so a new entry needs a `tap` that can be repeated on the page as it then stands.
 */
const ways: Record<
  string,
  { on?: string; endpoint: string; begin?: (page: Page) => unknown; tap: (page: Page) => unknown }
> = {
  'by code': {
    endpoint: '/shopuser/loginOrRegister',
    async begin(page) {
      await page.getByRole('tab', { name: '手机号登录' }).click()
      await getCode(page, '13911110004')
    },
    tap: page => button(page, '登 录/注 册').click(),
  },
  'by registration': {
    on: '/#/pages/login/register',
    endpoint: '/shopuser/register',
    begin: page => fillRegistration(page, 'roads04', '13911110004'),
    tap: page => button(page, '立即注册').click(),
  },
  'by the number of their phone': {
    endpoint: '/phone/login',
    async tap(page) {
      // Page and dialog have a button with the same words, so the first tap takes the first match
      // and the second looks inside the dialog.
      await button(page, '本机号码一键登录/注册').first().click()
      await question(page).getByRole('button', { name: '本机号码一键登录/注册' }).click()
    },
  },
  'by WeChat': {
    endpoint: '/shopuser/loginOrRegisterUserForWx',
    async tap(page) {
      // The wait starts before the tap, as a window that opens earlier would be missed.
      const opened = page.waitForEvent('popup')
      await button(page, '微信登录').click()
      await (await opened).getByRole('link', { name: '授权' }).click()
    },
  },
}
for (const [way, { on = loginPage, endpoint, begin, tap }] of Object.entries(ways)) {
  test(`answers that are lost cost a new buyer and their friend nothing: ${way}`, async ({ page, mall }) => {
    await page.goto(on + shared)
    await begin?.(page)
    await page.getByRole('checkbox', { name: '同意协议' }).check()
    // A lost answer differs from a lost request: the store has done the work, but the page does
    // not know. Set up after `begin`, so that asking for the code is not disturbed.
    for (const path of [endpoint, ...credits.map(name => `/user/${name}`)]) await loseAnswer(page, path, 2)
    const { buyers, invites, couponHelps, orders } = mall.store
    // Counted before the first tap, so that `slice(known)` later leaves just the buyers this test
    // has added.
    const known = buyers.all().length

    await tap(page)
    await expect(page.getByRole('alert')).toContainText('出错')
    // The page reported an error although the account may exist by now. This second tap has to
    // find that account again instead of making another.
    await tap(page)
    await expect(async () => {
      await page.clock.runFor(500)
      // While no buyer has been added, taking `ID` from nothing throws, and `toPass` treats that
      // as one more failed try.
      const [{ ID }, ...others] = buyers.all().slice(known)
      // Invites and coupon helps name their buyer `user_id`, orders name it `userID`, so the two
      // kinds are filtered apart.
      const own = [invites, couponHelps].map(table => table.all().filter(({ user_id }) => user_id === ID))
      const gifts = orders.all().filter(({ userID }) => userID === ID)
      // In order: no further buyer, one invite, one coupon help, one gift. If both taps had made
      // an account, the first number would be 1; a gift booked twice would make the last one 2.
      expect([others, ...own, gifts].map(({ length }) => length)).toEqual([0, 1, 1, 1])
      expect(own[0]).toMatchObject([{ share_id: 5, at_registration: true }])
      expect(gifts[0].points_start).toBeTruthy()
    }).toPass({ timeout: 20_000 })
  })
}

test('whoever registers on the page that another registration has left makes an account of their own', async ({
  page,
  mall,
}) => {
  const { buyers, orders } = mall.store
  // Both counts are compared again after the two registrations. They have to rise by exactly two,
  // so the refused attempt in between may add neither a buyer nor a gift.
  const known = [buyers.all().length, orders.all().length]
  async function acceptGift() {
    await hear(page, '已成功领取新人积分签到福利')
    await question(page).getByRole('button', { name: '确定' }).click()
    await arrive(page, '/pages/tabBar/home/home')
  }
  await page.goto('/#/pages/login/register')
  await register(page, 'mother01', '13911110005')
  await acceptGift()
  await page.goBack()
  // Nothing is filled in again, so this submits the form as the finished registration left it.
  // Unlike a repeat after a lost answer, it has to count as a new attempt and find the name taken.
  await button(page, '立即注册').click()
  await expect(page.getByRole('alert')).toHaveText('该账号已被注册')

  // Another code can be asked for after a minute.
  await page.clock.runFor(61_000)
  // A password of its own for the second account makes it possible to tell below whether the two
  // got mixed up.
  await fillRegistration(page, 'father02', '13911110006', 'second123')
  await button(page, '立即注册').click()
  await acceptGift()
  expect(await sessionRecord(page)).toMatchObject({ userInfo: { username: 'father02' } })
  // Each of the two has one gift.
  expect([buyers.all().length, orders.all().length]).toEqual(known.map(count => count + 2))

  // Asks the server directly, past the pages, whether each account opens with its own password.
  // That would fail if the second registration had overwritten the password of the first.
  for (const [account, secret] of [
    ['mother01', password],
    ['father02', 'second123'],
  ]) {
    const data = { username: account, password: secret }
    const answer = await page.request.post('/api/shopuser/loginForUsernameOrMobile', { data })
    expect(await answer.json(), account).toMatchObject({ code: 0 })
  }
})

test('who leaves while the sign-in goes on can still choose their own page', async ({ page }) => {
  await page.goto('/')
  // Changing the hash keeps the app loaded and adds an entry to the history. `goBack` below then
  // leaves the sign-in page while the app, and the request it has sent, live on.
  await page.evaluate(() => (location.hash = '/pages/login/login'))
  await page.getByRole('tab', { name: '手机号登录' }).click()
  await getCode(page, '13911110003')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录/注 册').click()
  await page.goBack()
  await hear(page, '注册成功！')
  // The dialog has appeared over another page than the one that asked for it, and confirming it
  // still has to lead to the user's own page.
  await question(page).getByRole('button', { name: '确定' }).click()
  await arrive(page, '/pages/tabBar/user/userinfo')
})

test('an owner signs in only when the shop is approved', async ({ page }) => {
  await page.goto(loginPage)
  await button(page, '商家登录').click()
  await signInByForm(page, 'owner02')
  await expect(page.getByRole('alert')).toHaveText('该账号审核中')
  // A refusal must not leave a token behind, or the app would take the owner for signed in.
  expect(await sessionRecord(page)).not.toHaveProperty('utoken')

  // Only the sign-in is sure to say how the shop stands and what its account is called.
  const reshop = { ID: 303, store_type: 1, reason: '营业执照照片不清晰' }
  // Replaces the answer to one lookup. The shop in it carries no user name, so the `usernames:
  // 'owner03'` expected further down has to come from the sign-in itself.
  await page.route('**/findShop?*', route => route.fulfill({ json: { code: 0, data: { reshop } } }), {
    times: 1,
  })
  await signInByForm(page, 'owner03')
  const dialog = question(page)
  await expect(dialog).toContainText('营业执照照片不清晰')
  expect(await sessionRecord(page)).not.toHaveProperty('utoken')
  await dialog.getByRole('button', { name: '确定' }).click()
  await arrive(page, '/pages/login/merchant?resubmit=1')
  expect(await sessionRecord(page)).toMatchObject({
    merchant_register_resubmit_temp: { ID: 303, usernames: 'owner03' },
  })

  // Returns to the form with the choice for merchants still in force, as `owner01` signs in
  // without making it again.
  await page.goBack()
  await signInByForm(page, 'owner01')
  await arrive(page, '/pages/tabBar/home/home')
  expect(await sessionRecord(page)).toMatchObject({ uid: 5, userType: 2, shopID: 301 })
})

test('a staff member signs in to the shop and finds nothing of the buyer before', async ({ page }) => {
  await page.goto(loginPage)
  // This buyer has the same `uid`, 5, as the staff member who signs in next; the two differ in
  // `userType`, 1 against 3. Comparing the `uid` alone would therefore keep the buyer's cart.
  // `isSwitch` has to survive the change, and is stored as `false` because a fresh sign-in gives
  // `true`.
  await page.evaluate(() =>
    localStorage.setItem('orbmart', JSON.stringify({ uid: 5, userType: 1, cartlist: [1], isSwitch: false })),
  )
  await button(page, '商家登录').click()
  await page.getByRole('checkbox', { name: '是否为店员' }).check()
  await signInByForm(page, 'staff01')
  await arrive(page, '/pages/tabBar/home/home')
  const session = await sessionRecord(page)
  expect(session).toMatchObject({ uid: 5, userType: 3, shopID: 301, role: '0,1,2,3,4', isSwitch: false })
  expect(session).not.toHaveProperty('cartlist')
})

// The kind of shop page depends on `diy`: with `true` the link ends at `jingdongs`, while a link
// without it, in a later test, ends at `shophome` with `diy=false`.
for (const [what, query, target] of [
  [
    'a shared coupon',
    'shopid=301&userid=5&couponid=1',
    '/pages/user/coupon/coupondetails?id=1&from=login&userid=5',
  ],
  ['a shared shop', 'shopid=301&from=shareShop&diy=true', '/pages/shop/shophome/jingdongs?shopid=301'],
]) {
  test(`${what} leads to its page`, async ({ page, asked }) => {
    await page.goto(`${loginPage}?${query}`)
    await signInByForm(page, 'buyer02')
    await arrive(page, target)
    // The invite is expected for a link without `from=`. The coupon's query has none, so the
    // request must be made; the shop's has `from=shareShop`, so it must not.
    await expect.poll(() => asked.includes('/market/user/createinvite')).toBe(!query.includes('from='))
  })
}

test('a sign-in leads on when nothing else answers', async ({ page }) => {
  await page.goto(`${loginPage}?goodsid=7`)
  // Set after the page has opened, so these lookups fail around the sign-in, with a refusal and
  // not a broken connection. The escaped question mark after `findShop` keeps longer names such as
  // `findShop_Address` out of the pattern.
  await page.route(/findShop\?|getShop_AddressList|syncPartUserInfo/, route =>
    route.fulfill({ json: { code: 7, msg: '查询失败' } }),
  )
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/goods/goods?id=7')
})

test('a share followed with an expired session is credited after the sign-in', async ({ page }) => {
  await page.goto(loginPage)
  await page.evaluate(() => {
    // A session that looks complete but whose token the server does not accept. It is written into
    // storage directly, and the new hash then opens the shared link without loading the app again.
    const session = { uid: 5, userType: 1, userInfo: { ID: 5 }, utoken: 'f'.repeat(48) }
    localStorage.setItem('orbmart', JSON.stringify(session))
    location.hash = '/pages/login/login?shopid=301&userid=6&chainid=1'
  })
  await toSay(page, '授权已过期请重新登录')
  // Begun before the sign-in, because a response that has already passed is not reported
  // afterwards.
  const credited = page.waitForResponse('**/market/user/createinvite*')
  await signInByForm(page, 'buyer01')
  // This endpoint reports success as `ErrorCode: 0`, where the sign-in uses `code: 0`.
  expect(await (await credited).json()).toMatchObject({ ErrorCode: 0 })
  await arrive(page, '/pages/aggregatedlink/myinfo?id=1')
})

test('who has to sign in again goes on where the session ran out', async ({ page, signIn, passTime }) => {
  await signIn('buyer01')
  await page.goto('/#/pages/tabBar/user/changePwd?fromPage=x')
  // Eight days, 691,200,000 milliseconds, which is longer than a session lasts here.
  passTime(8 * 24 * 3600 * 1000)
  await page.getByPlaceholder('请输入旧密码').fill(password)
  await page.getByPlaceholder('请输入新密码').fill('orange456')
  await page.getByPlaceholder('请确认新密码').fill('orange456')
  await button(page, '确定').click()
  await toSay(page, '授权已过期请重新登录')
  await arrive(page, '/pages/login/login')
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/tabBar/user/changePwd?fromPage=x')
  // The field still holds what was typed before the session ran out. The page was thus kept
  // through the sign-in and not opened afresh.
  await expect(page.getByPlaceholder('请输入旧密码')).toHaveValue(password)
})

test('who has to sign in again also goes on by way of the registration', async ({
  page,
  signIn,
  passTime,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/address/address')
  await expect(page.getByText('13800000001').first()).toBeVisible()
  passTime(8 * 24 * 3600 * 1000)
  await openOnTop(page, '/pages/user/keep/keep')
  await arrive(page, '/pages/login/login')
  // A detour to the registration and back must not lose the page that the sign-in is to return to.
  await button(page, '用户注册').click()
  await button(page, '已有账号立即登录').click()
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/user/keep/keep')

  // The code of a shop leads to the registration.
  passTime(8 * 24 * 3600 * 1000)
  await openOnTop(page, '/pages/login/register?shopid=301&userid=6&from=shareShop')
  await expect(button(page, '登 录')).toBeVisible()
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/shop/shophome/shophome?shopid=301&diy=false')
})

test('a slow sign-in takes the place of nobody who has signed in since', async ({ page }) => {
  await page.goto('/')
  await openOnTop(page, '/pages/login/login')
  // Holds back the answer to `buyer01`; the sign-in of `buyer02` goes through while it is still
  // pending.
  const answerFirst = await delayAnswer(page, '/loginForUsernameOrMobile')
  await signInByForm(page, 'buyer01')
  await page.goBack()
  await openOnTop(page, '/pages/login/login')
  await signInByForm(page, 'buyer02')
  await arrive(page, '/pages/tabBar/home/home')
  // Begun after `buyer02` has arrived, so it cannot catch that buyer's own answer in place of the
  // late one.
  const late = page.waitForResponse('**/loginForUsernameOrMobile*')
  answerFirst()
  await late
  // Gives the page time to act on the late answer before the session is read. The `uid` has to
  // stay 6; a 5 would mean that the first buyer had pushed out the second.
  await page.clock.runFor(3000)
  expect(await sessionRecord(page)).toMatchObject({ uid: 6 })
})

test('who does not want to sign in again gets back out', async ({ page, signIn, passTime }) => {
  await signIn('buyer01')
  await page.goto('/#/pages/tabBar/user/user')
  await button(page, '全部').click()
  await expect(page.getByText('待付款').first()).toBeVisible()
  passTime(8 * 24 * 3600 * 1000)
  await page.getByRole('tab', { name: '待付款' }).click()
  await arrive(page, loginPage.slice(2))

  const reason = page.getByRole('alert').filter({ hasText: '授权已过期请重新登录' })
  // Stepping back must show the reason and then leave the visitor on the order list with a button
  // to sign in. If the list sent them straight to the sign-in again, there would be no way out.
  await page.goBack()
  await expect(reason).toBeVisible()
  await expect(reason).toBeHidden()
  await arrive(page, '/pages/user/order_list/order_list?tbIndex=0')
  await button(page, '去登录').click()
  await arrive(page, loginPage.slice(2))
  // The first step back leaves the sign-in for the order list, the second leaves the list for the
  // user's page.
  await page.goBack()
  await page.goBack()
  await arrive(page, '/pages/tabBar/user/user')
})

test('who signs in and goes back finds there what a guest could not see', async ({ page }) => {
  await page.goto('/#/pages/user/bankcard/bankcard')
  await arrive(page, '/pages/login/login')
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/tabBar/home/home')
  // The page that turned the guest away has to load the cards now, and not show what it held for a
  // guest.
  await page.goBack()
  await expect(page.getByText('中国工商银行')).toBeVisible()
})

test('a page that guests see too has what is the buyer’s own once they have signed in', async ({ page }) => {
  await page.goto('/#/pages/user/coupon/coupon')
  await expect(page.getByRole('tab', { name: '可用(0)' })).toBeVisible()
  await openOnTop(page, '/pages/login/login')
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/tabBar/home/home')
  await page.goBack()
  // Accepts a number that does not begin with zero: both `可用(3)` and `可用(12)` match, since the
  // pattern stops after the first digit.
  await expect(page.getByRole('tab', { name: /可用\([1-9]/ })).toBeVisible()
})

test('the next user of a phone finds nothing of the last one', async ({ page, signIn, mall, passTime }) => {
  await signIn('buyer01')
  // From here the first buyer piles up open pages and traces of browsing, so that there is
  // something to find. Each is waited for, so that it has really loaded before the session runs
  // out.
  await page.goto('/')
  await openOnTop(page, '/pages/goods/goods?id=1001')
  await expect(page.getByRole('button', { name: /直接购买/ })).toBeVisible()
  await openOnTop(page, '/pages/tabBar/user/user')
  await expect(page.getByText('最近浏览')).toBeVisible()
  await openOnTop(page, '/pages/user/bankcard/bankcard')
  await expect(page.getByText('中国工商银行')).toBeVisible()
  passTime(8 * 24 * 3600 * 1000)
  await openOnTop(page, '/pages/user/keep/keep')
  await arrive(page, '/pages/login/login')
  await signInByForm(page, 'buyer02')
  await arrive(page, '/pages/tabBar/home/home')

  // Position 0 is the first entry of the history. The pages of `buyer01` that lay in between can
  // then no longer be reached by stepping back.
  expect(await page.evaluate(() => history.state.position)).toBe(0)
  await button(page, '我的').click()
  await expect(page.getByText(mall.store.buyers.find(6)!.nickname!)).toBeVisible()
  await expect(page.getByText('最近浏览')).toHaveCount(0)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('registering, or signing in over a page, closes what the last user had open there too', async ({
  page,
  signIn,
  passTime,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/address/address')
  await expect(page.getByText('13800000001').first()).toBeVisible()
  passTime(8 * 24 * 3600 * 1000)
  await openOnTop(page, '/pages/login/register')
  await register(page, 'roads02', '13911110004')
  await hear(page, '注册成功！')
  await question(page).getByRole('button', { name: '确定' }).click()
  await arrive(page, '/pages/tabBar/home/home')
  await page.goBack()
  await expect(page).toHaveURL(/login\/register$/)
  // Below the registration lay the address page of `buyer01`. It has to have given way to the home
  // page, which is now the first entry.
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
  expect(await page.evaluate(() => history.state.position)).toBe(0)

  await openOnTop(page, '/pages/user/address/address')
  await expect(page.getByText('还没有收货地址')).toBeVisible()
  // Takes out the token and keeps the rest, so the record still belongs to `roads02` while nobody
  // is signed in. The form on the goods page is then used by a different buyer than the record
  // names.
  await page.evaluate(() => {
    const { utoken: _ended, ...record } = JSON.parse(localStorage.getItem('orbmart')!)
    localStorage.setItem('orbmart', JSON.stringify(record))
  })
  await openOnTop(page, '/pages/goods/goods?id=1001')
  await button(page, '客服').click()
  await page.getByPlaceholder('请输入账号/手机号').fill('buyer01')
  await page.getByPlaceholder('请输入密码').fill(password)
  await button(page, '登 录').click()
  await expect(question(page)).toHaveCount(0)
  // Home, addresses and goods stood at 0, 1 and 2. With the address page of the other buyer gone,
  // the goods page moves down to 1 and has home directly below it, which the step back confirms.
  await expect.poll(() => page.evaluate(() => history.state.position)).toBe(1)
  await expect(page).toHaveURL(/goods\/goods\?id=1001/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('signing out closes all pages; who signs in from 我的 is known there at once', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/address/address')
  await expect(page.getByText('13800000001').first()).toBeVisible()
  // A second tab of the same browser context shares its storage with the first, and so the
  // session. Signing out in one has to close what the other shows as well.
  const other = await page.context().newPage()
  await other.goto('/#/pages/user/bankcard/bankcard')
  await expect(other.getByText('中国工商银行')).toBeVisible()
  await page.bringToFront()
  await openOnTop(page, '/pages/tabBar/user/userinfo')
  await button(page, '退出登录').click()
  await button(page, '确定').click()
  await arrive(page, '/pages/login/login')
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
  await expect(other).toHaveURL(/home\/home$/)

  await button(page, '我的').click()
  await page.getByText('登录/注册页').click()
  await signInByForm(page, 'buyer02')
  await arrive(page, '/pages/tabBar/home/home')
  await button(page, '我的').click()
  await expect(page.getByText(mall.store.buyers.find(6)!.nickname!)).toBeVisible()
})

test('a buyer registers, changes the password, forgets it and resets it', async ({ page }) => {
  await page.goto('/#/pages/login/register')
  await register(page, 'roads01', '13911110002')
  const gift = question(page)
  await expect(async () => {
    await page.clock.runFor(500)
    await expect(gift).toContainText('注册成功！已成功领取', { timeout: 100 })
  }).toPass()
  await gift.getByRole('button', { name: '确定' }).click()
  await arrive(page, '/pages/tabBar/home/home')

  await page.goto('/#/pages/tabBar/user/changePwd')
  await page.getByPlaceholder('请输入旧密码').fill('orange000')
  await page.getByPlaceholder('请输入新密码').fill('orange^456')
  await page.getByPlaceholder('请确认新密码').fill('orange^456')
  await button(page, '确定').click()
  await expect(page.getByRole('alert')).toHaveText('旧密码错误')
  await page.getByPlaceholder('请输入旧密码').fill(password)
  // The answer gets lost, so the page reports a failure although the new password may already be
  // in force.
  await loseAnswer(page, '/updateShopUserPassword', 2)
  // The old password stays in its field through both rounds. The second change is thus sent with
  // `orange123` again and has to succeed even if the first one took effect. It also asks for
  // another new password, so it is not a mere repeat.
  for (const changed of ['orange^123', 'orange^456']) {
    await page.getByPlaceholder('请输入新密码').fill(changed)
    await page.getByPlaceholder('请确认新密码').fill(changed)
    await button(page, '确定').click()
    if (changed === 'orange^123') await expect(page.getByRole('alert')).toHaveText('更改出错')
  }
  await expect(page.getByRole('alert')).toContainText('更新成功')
  await arrive(page, '/pages/tabBar/home/home')

  await page.goto(loginPage)
  // Signing in with the last password shows which change has stayed, and that the `^` reached the
  // store unaltered.
  await signInByForm(page, 'roads01', 'orange^456')
  await arrive(page, '/pages/tabBar/home/home')

  await page.goto(loginPage)
  await button(page, '忘记密码').click()
  await page.getByPlaceholder('请输入手机号').fill('13911119999')
  await button(page, '获取验证码').click()
  await expect(page.getByRole('alert')).toHaveText('该手机号没有在该平台绑定过')
  // The request for the unknown number was refused without starting a countdown, so another code
  // can be asked for at once.
  await getCode(page, '13911110002')
  await page.getByPlaceholder('请输入新密码').fill('orange789')
  await loseAnswer(page, '/updateShopUserPassword', 2)
  await button(page, '重置密码').click()
  await expect(page.getByRole('alert')).toHaveText('修改出错')
  await button(page, '重置密码').click()
  await expect(page.getByRole('alert')).toHaveText('修改成功，即将返回')
  await arrive(page, '/pages/login/login')
  // As some have their own number in their address book.
  await signInByForm(page, '8613911110002', 'orange789')
  await expect(page.getByRole('alert')).toContainText('成功')
})

test('the number of this phone signs in when its user agrees', async ({ page }) => {
  await page.goto(loginPage)
  const start = button(page, '本机号码一键登录/注册').first()
  // The function that would let the answer go is not kept, so this request stays unanswered. The
  // page has to give up by itself within the ten seconds run below and free its buttons.
  await delayAnswer(page, '/outside/phone')
  await start.click()
  await expect(button(page, '登 录')).toBeDisabled()
  await page.clock.runFor(10_000)
  await expect(button(page, '登 录')).toBeEnabled()

  await start.click()
  const carrier = question(page)
  await expect(carrier).toContainText('139****0009')
  // Declining at the carrier has to end in a message and leave the button ready, as the next tap
  // starts over.
  await carrier.getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('alert')).toContainText('一键登录失败')
  await start.click()
  await carrier.getByRole('button', { name: '本机号码一键登录/注册' }).click()
  await expect(question(page)).toContainText('注册成功！')
})

test('WeChat signs in with its window beside the app', async ({ page }) => {
  await page.goto(loginPage)
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  // Refuses first and agrees afterwards, each time in a window of its own, so a refusal must leave
  // the page able to try again.
  for (const choice of ['取消', '授权']) {
    const opened = page.waitForEvent('popup')
    await button(page, '微信登录').click()
    const weChat = await opened
    // Who leaves that window open can sign in by other means.
    await expect(button(page, '登 录')).toBeEnabled()
    await weChat.getByRole('link', { name: choice }).click()
  }
  await expect(question(page)).toContainText('暂未绑定手机号')
})

test.describe("inside WeChat's own browser", () => {
  // `MicroMessenger` in the user agent marks WeChat's browser. There the authorisation replaces
  // the app in the same window, so the test follows its links in `page` and waits for no popup.
  test.use({ userAgent: 'Mozilla/5.0 (iPhone) MicroMessenger/8.0' })

  test('the app leaves for the authorisation and takes back only its own answer', async ({ page }) => {
    await loseAnswer(page, '/shopuser/loginOrRegisterUserForWx', 2)
    await page.goto(`${loginPage}?goodsid=7`)
    for (const choice of ['取消', '授权']) {
      // Ticked in both rounds, because leaving for the authorisation unloads the app and the form
      // comes back fresh.
      await page.getByRole('checkbox', { name: '同意协议' }).check()
      await button(page, '微信登录').click()
      await page.getByRole('link', { name: choice }).click()
      if (choice === '取消') await button(page, '返回登录').click()
    }
    await button(page, '再试一次').click()
    await expect(question(page)).toContainText('注册成功！')
    await question(page).getByRole('button', { name: '取消' }).click()
    // The `goodsid=7` of the first address has to survive the way to the authorisation and back.
    await arrive(page, '/pages/goods/goods?id=7')

    // The `state` here belongs to no request that this page has made, so the `code` beside it must
    // not be used. Loading the page again must not change that.
    await page.goto('/?code=stolen&state=guessed#/pages/weixininfo/wxuser/')
    await expect(page.getByText('微信授权未完成')).toBeVisible()
    await page.reload()
    await expect(button(page, '返回登录')).toBeVisible()
  })

  test('a binding whose session has run out ends at the sign-in', async ({ page }) => {
    await page.goto('/#/pages/weixininfo/weixininfo')
    await page.evaluate(() => {
      // The token is one the server does not accept, and the record is written after the page has
      // opened.
      const session = { uid: 5, userType: 1, utoken: 'f'.repeat(48), wxOAuthBeforePage: 'setting' }
      localStorage.setItem('orbmart', JSON.stringify(session))
    })
    await button(page, '点击触发微信授权').click()
    // The page shows the address as text, so the test reads it and goes there itself.
    const link = await page.getByText('/outside/wechat/authorize').textContent()
    await page.goto(link!)
    await page.getByRole('link', { name: '授权' }).click()
    await arrive(page, '/pages/login/login')
  })
})

test('an identity card is checked by number and photo, once its owner has signed in', async ({
  page,
  asked,
}) => {
  await page.goto('/#/pages/tabBar/user/realname/index')
  await expect(page.getByRole('alert')).toHaveText('请先登录')
  await arrive(page, '/pages/login/login')
  await signInByForm(page, 'buyer01')
  await arrive(page, '/pages/tabBar/home/home')
  await page.goto('/#/pages/tabBar/user/realname/index')
  // The store takes what a phone sends whose clock is an hour slow.
  await page.clock.setSystemTime(Date.now() - 3_600_000)
  // Weighted by the standard for identity cards, the first seventeen digits add up to 152. Divided
  // by 11 that leaves 9, which calls for a 3 at the end, not a 0.
  await page.getByPlaceholder('请输入身份证号').fill('110101199003070000')
  await button(page, '提交').click()
  await expect(page.getByRole('alert')).toHaveText('身份证号码有误，请核对')
  // The mistake has to be caught on the page, before anything is sent for verification.
  expect(asked).not.toContain('/api/identity/verify')

  await button(page, '点击上传身份证人像面').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await (await chooser).setFiles({ name: 'card.png', mimeType: 'image/png', buffer: Buffer.from('card') })
  await expect(page.getByText('照片已上传')).toBeVisible()
  // Here the sum is 167, which leaves 2 and calls for an X. The small letter has to be accepted as
  // well.
  await page.getByPlaceholder('请输入身份证号').fill('11010519491231002x')
  await button(page, '提交').click()
  await expect(page.getByRole('alert')).toHaveText('实名认证已通过')
})
