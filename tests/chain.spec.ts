/*
 * Follows a chain from its application to the earnings of its members, with a phone for the shop
 * and for each of three buyers. The shop applies and offers two items, the operator approves them,
 * and each buyer after the first arrives through the link on the previous one's poster. The
 * expected amounts stand in the table seen, which readAll compares with the pages twice: after all
 * purchases and after the last one is refunded. A purchase, a refund and a reading each build on
 * the state left by the step before, so their order is fixed. A separate test checks that a failed
 * request leaves no other item's commission on show.
 */
import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { expect, test } from './mall'
import { loseRequest, refuse } from './network'
import { decide, goPay } from './payment'
import { button, openOnTop, readCode } from './phone'
import { addPicture, judge, offerItem, pick } from './shopkeeping'

const steak = '谷饲牛排 10片装'
const berries = '云南蓝莓 4盒装'

/** The chain itself is stored the first time; its application is not, and goes out alone the second time. */
async function applyForChain(page: Page) {
  await page.goto('/#/pages/aggregatedlink/applyillu')
  const version = page.getByRole('region', { name: 'Linkrova V2.0' })
  await version.getByRole('button', { name: '申请开通' }).click()
  await page.getByLabel('供应链名称').fill('果园双轨')
  await page.getByLabel('供应链说明').fill('买过的水果推荐给朋友。')
  await addPicture(page, '供应链图标 上传图片')
  await addPicture(page, '供应链封面 上传图片')
  await pick(page, '加盟条件', '至少购买2件')
  await page.getByLabel('返现额度倍数', { exact: true }).fill('3')

  const submit = async () => {
    await button(page, '提交').click()
    await page.getByRole('dialog').getByRole('button', { name: '提交' }).click()
  }
  // Set up after the form is filled, so that it meets the first submission. The form stays open
  // with the reason shown, and the same button sends what is still outstanding.
  await refuse(page, '/createenlighten', '服务繁忙')
  await submit()
  await expect(page.getByText('开通申请（服务繁忙）')).toBeVisible()
  await submit()
  await expect(version.getByRole('button', { name: '审核中' })).toBeVisible()
}

/** The second item is stored in part, and the rest of it when it is sent again. */
async function addItems(page: Page) {
  await button(page, '添加商品').click()
  await expect(await offerItem(page, steak, '20.05', '3.33')).toBeHidden()

  await button(page, '添加商品').click()
  await refuse(page, '/insertchainsku', '服务繁忙')
  const sheet = await offerItem(page, berries, '5.05', '1.23')
  // The alert has to name the item that was stored in part. The sheet stays open with its values,
  // so a second confirmation is enough.
  await expect(sheet.getByRole('alert')).toContainText(berries)
  await button(page, '确定').click()
  await expect(sheet).toBeHidden()
  await expect(page.getByText('当前状态：待审核')).toHaveCount(2)
}

/** Two pieces of an item that the page shows; a guest signs in on the way. */
async function buyTwo(page: Page, mall: Mall, item: string, guest?: string) {
  await page.getByRole('link', { name: item }).first().click()
  await page.getByRole('button', { name: /直接购买/ }).click()
  if (guest) {
    const login = page.getByRole('dialog', { name: '买家登录' })
    await login.getByPlaceholder('请输入账号/手机号').fill(guest)
    await login.getByPlaceholder('请输入密码').fill('orange123')
    await login.getByRole('button', { name: '登 录' }).click()
  }
  // The quantity starts at one, so a single step makes the two pieces on which the amounts in the
  // table are based.
  await button(page, '增加').click()
  await page.getByRole('button', { name: /^立即支付/ }).click()
  await expect(page).toHaveURL(/payment\?orderid=/)
  await decide(await goPay(page), /^支付 ¥/)
  // Payment reaches the store a little after the page, hence the poll. It looks at the last order
  // only, so purchases must run one after another.
  await expect.poll(() => mall.store.orders.all().at(-1)).toMatchObject({ status: 1 })
}

/** The link in the QR code on the poster of somebody's mall. */
async function shareMall(page: Page) {
  await openOnTop(page, '/pages/aggregatedlink/mygoods')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await button(page, '分享').click()
  await page.getByRole('button', { name: /生成图片/ }).click()
  return readCode(page.getByAltText('海报'))
}

/** Asks for the money of the last order back, which takes its buyer out of the chain; the shop agrees. */
async function refund(customer: Page, shop: Page) {
  await customer.goto('/#/pages/user/order_list/order_list?tbIndex=2')
  await customer.locator('.order-row', { hasText: berries }).getByRole('button', { name: '申请退款' }).click()
  await customer.getByPlaceholder('必填,请输入退款原因').fill('拍错了规格')
  await button(customer, '确定').click()
  await customer.getByRole('dialog', { name: '注意' }).getByRole('button', { name: '确认' }).click()
  await expect(customer.getByText('申请退款成功')).toBeVisible()

  // The shop's list is opened only after the customer has seen the request succeed, so the order
  // is already waiting there.
  await shop.goto('/#/pages/shop/order/ordermanagement?tbIndex=6')
  await shop.locator('.order-row', { hasText: berries }).getByRole('button', { name: '退款审核' }).click()
  await shop.getByLabel('审核通过').check()
  await button(shop, '退款审核提交').click()
  await shop.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(shop).toHaveURL(/ordermanagement/)
}

const pages = {
  链动营销: 'aggregatedlink/linklist',
  网商信息: 'aggregatedlink/myinfo',
  已购商品: 'aggregatedlink/purchasedgoods/purchasedgoods',
  网商商品: 'aggregatedlink/aggregatedgoods',
  营销中心: 'aggregatedlink/mylinklist',
  资产总和说明: 'aggregatedlink/chainfuncinst?show=allmoney',
  我的: 'tabBar/user/user',
}
/**
 * A way is a page name followed by the taps that lead deeper. "链动营销 > 分销商 > 购买列表" opens linklist,
 * taps the tab 分销商 and then the button 购买列表. The type rejects a way that begins with an unknown
 * page.
 */
type Way = keyof typeof pages | `${keyof typeof pages} > ${string}`

/** The figures on each page, each in place of "…": after all three have bought, and after the third one's refund. */
type Figures = { [way in Way]?: Record<string, string | [all: string, refunded: string]> }

/**
 * These figures are the same for whoever looks. Turnover is 459.80 + 459.80 + 89.80 = 1009.40, and
 * 919.60 once the 89.80 is refunded. Commissions are 40.10 for the first buyer from the second's
 * two pieces (2 × 20.05), then 10.10 (2 × 5.05) for the second and 2.46 (2 × 1.23) for the first
 * from the third's: 52.66 in all.
 */
const ofChain: Figures = {
  网商信息: {
    '团队规模 …人': ['3', '2'],
    '营销额 …元': ['1009.4', '919.6'],
    '佣金额度 …元': ['52.66', '40.1'],
    '橙园阿山 459.8元 …': ['3 小满 89.8元', '敬请加入'],
  },
}

/**
 * A plain string holds at both readings, a pair changes with the refund. Freight counts only in
 * what was paid: 459.80 + 6.00 = 465.80, while the cashback allowance is three times 459.80, or
 * 1379.40. Earnings are taken off it, so the first buyer has 1379.40 − 42.56 = 1336.84 left, and
 * 1339.30 when the refund cuts the earnings to 40.10. Total assets add the index: 1389.28 +
 * 1336.84 = 2726.12.
 */
const seen: Record<'first' | 'second' | 'shop', Figures> = {
  first: {
    ...ofChain,
    链动营销: {
      '资产指数 ￥…': ['1389.28', '1027.64'],
      '返现剩余 ￥…': ['1336.84', '1339.3'],
      '管理收益 …元 已分账 0元': ['42.56', '40.1'],
      '未分账 …元': ['42.56', '40.1'],
      '市场规模 …人': ['2', '1'],
      '市场总额 …元': ['549.6', '459.8'],
      '销售额 ￥459.80 佣金额度 ￥20.05/件 佣金总额 ￥…': '40.10',
      '佣金总额 ￥40.10 …': [berries, '没有更多了'],
    },
    '链动营销 > 返现剩余': { '实付…元 返现额度增加1379.40元': '465.80' },
    '链动营销 > 分销商': {
      '市场规模 …人 消费 ￥459.80': ['1', '0'],
      '收益 ￥…': ['10.10', '0.00'],
    },
    '链动营销 > 分销商 > 购买列表': { '共2件 合计￥… (含运费￥6.00)': '465.80' },
    '链动营销 > 分销商 > 成员列表': { '橙园阿山的成员列表 搜索 …': ['小满', '没有成员'] },
    '网商信息 > 推广详情': { '礼盒装 售价 239.90元 推广佣金 …元': '20.05' },
    '网商商品 > 推广详情': { '礼盒装 售价 54.90元 佣金 …元': '5.05' },
    已购商品: { '￥… 生成': '229.90' },
    营销中心: {
      '团队总数 …人': ['2', '1'],
      '总营业额 ￥…': ['549.6', '459.8'],
      '返现总和 ￥…': ['1336.84', '1339.3'],
      '资产总和 : ￥…元': ['2726.12', '2366.94'],
    },
    我的: { '资产总和 : ￥…元': ['2726.12', '2366.94'] },
    资产总和说明: {
      '资产总额 ￥…': ['2726.12', '2366.94'],
      '市场总营业额 …': ['549.60', '459.80'],
      '全链返现额度剩余总和 …': ['1336.84', '1339.30'],
    },
  },
  second: {
    ...ofChain,
    链动营销: {
      '资产指数 ￥…': ['361.64', '0'],
      '返现剩余 ￥…': ['1369.3', '1379.4'],
      '管理收益 …元 已分账 0元': ['10.1', '0'],
      '未分账 …元': ['10.1', '0'],
      '市场总额 …元': ['89.8', '0'],
      '…': ['销售额 ￥89.80 佣金额度 ￥5.05/件 佣金总额 ￥10.10', '暂无佣金收益'],
    },
    营销中心: {
      '总营业额 ￥…': ['89.8', '0'],
      '返现总和 ￥…': ['1369.3', '1379.4'],
      '资产总和 : ￥…元': ['1730.94', '1379.4'],
    },
    我的: { '资产总和 : ￥…元': ['1730.94', '1379.4'] },
  },
  shop: {
    ...ofChain,
    链动营销: {
      '资产指数 ￥…': ['2416.92', '2055.28'],
      '消费总额 …元 已分账 0元': ['1009.4', '919.6'],
      '未分账 …元': ['52.66', '40.1'],
      '市场规模 …人 消费 ￥459.80': ['2', '1'],
      '收益 ￥…': ['42.56', '40.10'],
    },
    '链动营销 > 成员列表': { '消费 ￥459.80 收益 ￥…': ['10.10', '0.00'] },
    '链动营销 > 账户情况': { '…元 未分账': ['2.46', '40.10'] },
    '网商商品 > 管理详情': {
      '简装 售价 44.90元 带货佣金 5.05元 管理佣金 …元': '1.23',
      '礼盒装 售价 54.90元 带货佣金 5.05元 管理佣金 …元': '1.23',
    },
  },
}

/** A figure is read whole: 1 is no part of 21. */
function reading(text: string, figure: string) {
  // The figure goes in before the split, so spaces inside it, as in "3 小满 89.8元", are treated like
  // those of the text. The function form keeps a $ in a figure from being read as a replacement
  // pattern.
  const words = text.replace('…', () => figure).split(' ')
  // Escaping makes dots and brackets literal, as in "(含运费￥6.00)". A space matches any whitespace
  // or none, so line breaks between elements do not matter.
  const escaped = words.map(word => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')).join('\\s*')
  return new RegExp(`(?<![\\d.])${escaped}(?![\\d.])`)
}

async function readAll(page: Page, chain: number, figures: Figures, when: 0 | 1) {
  // Leaving the site first forces a fresh load, so nothing held in the page's memory since the
  // first reading can stand in for the new amounts.
  await page.goto('about:blank')
  await page.goto('/')
  for (const [index, [way, texts]] of Object.entries(figures).entries()) {
    const [name, ...taps] = way.split(' > ')
    const route = pages[name as keyof typeof pages]
    // The number makes it another page than the one before.
    const address = `/pages/${route}${route.includes('?') ? '&' : '?'}id=${chain}&way=${index}`
    await openOnTop(page, address)
    await expect(page).toHaveURL(`/#${address}`)
    for (const tap of taps)
      await page
        .getByRole(tap === '分销商' ? 'tab' : 'button', { name: tap })
        .first()
        .click()
    for (const [text, figure] of Object.entries(texts!)) {
      const now = reading(text, typeof figure === 'string' ? figure : figure[when])
      // innerText leaves out hidden text, so a figure has to be visible to count. The check
      // retries while the page loads, and way names the failing entry.
      await expect(page.locator('body'), way).toContainText(now, { useInnerText: true })
    }
  }
}

test('a shop opens a chain; who buys joins it, shares it and earns, and everybody reads the same amounts', async ({
  phoneOf,
  operator,
  mall,
  passTime,
}) => {
  // buyTwo enters no address, so these users need a default one before anybody orders.
  for (const uid of [6, 7])
    mall.store.addresses.create({
      uid,
      alias: '',
      name: '果友',
      address_mobile: '13800000009',
      formattedCode: '10,0,2',
      formattedAddress: '浙江省 杭州市 西湖区',
      address: '龙井路8号',
      isDefault: true,
    })
  const item = mall.store.goods.all().find(({ name }) => name.startsWith(steak))!
  mall.store.goods.update(item.ID, { freight: 600 })

  const [shop, first] = [await phoneOf('owner01'), await phoneOf('buyer02')]
  await applyForChain(shop)
  await judge(operator, '果园双轨', '通过')
  const chains = mall.store.chains.all().filter(({ name }) => name === '果园双轨')
  // The application was submitted twice, and the second submission must not have made another
  // chain.
  expect(chains).toHaveLength(1)
  const [{ ID }] = chains
  await openOnTop(shop, `/pages/aggregatedlink/aggregatedgoods?id=${ID}`)
  await addItems(shop)
  await judge(operator, steak, '通过')
  await judge(operator, berries, '通过')

  // A guest gets a new phone and only the link. The inviter must therefore be known from the link,
  // or the commissions would not reach the right member.
  const visit = async (link: string) => {
    const guest = await phoneOf()
    await guest.goto(link)
    return guest
  }
  await first.goto(`/#/pages/aggregatedlink/myinfo?id=${ID}`)
  await buyTwo(first, mall, steak)
  const second = await visit(await shareMall(first))
  await second.getByRole('tab', { name: '果园双轨' }).click()
  await buyTwo(second, mall, steak, 'supplier01')
  const third = await visit(await shareMall(second))
  await buyTwo(third, mall, berries, 'buyer01')

  const everybody = Object.entries({ first, second, shop }) as [keyof typeof seen, Page][]
  // The phones read side by side, which is possible because reading changes no amounts.
  const read = (when: 0 | 1) =>
    Promise.all(everybody.map(([who, phone]) => readAll(phone, ID, seen[who], when)))
  await read(0)
  await refund(third, shop)
  passTime(60_000)
  await read(1)

  await openOnTop(shop, `/pages/aggregatedlink/linklist?id=${ID}`)
  const members = shop.getByRole('article')
  // The refunded buyer is no longer found, while another member still is, so the empty result
  // comes from the refund and not from a broken search.
  for (const [nickname, found] of [
    ['小满', 0],
    ['阿屿', 1],
  ] as const) {
    await shop.getByPlaceholder('请输入用户昵称').fill(nickname)
    await button(shop, '搜索').click()
    await expect(members).toHaveCount(found)
  }
})

test('what one item earns never stands under another', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto('/#/pages/aggregatedlink/myinfo?id=1')
  const sheet = page.getByRole('dialog', { name: '推广详情' })
  await button(page, '推广详情').first().click()
  await expect(sheet).toContainText('推广佣金')
  await sheet.getByRole('button', { name: '关闭' }).click()
  // The request is lost only after the first item has loaded, so there is a commission that could
  // wrongly stay. Waiting for the failure message first keeps the negative check from passing too
  // early.
  await loseRequest(page, '/getchainsku')
  await button(page, '推广详情').nth(1).click()
  await expect(sheet).toContainText('加载失败')
  await expect(sheet).not.toContainText('推广佣金')
})
