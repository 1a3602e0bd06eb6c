import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { refuse } from './network'
import { button, openOnTop } from './phone'

async function addPicture(page: Page, name: string) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name }).click()
  await (await chooser).setFiles('public/static/idcard/front.svg')
}

async function approve(page: Page, title: string) {
  await page.goto('/operator')
  await page.locator('form', { hasText: title }).getByRole('button', { name: '通过', exact: true }).click()
}

/** Sets the same two commissions for each specification of the item that the sheet shows. */
async function pay(page: Page, direct: string, management: string) {
  const sheet = page.getByRole('dialog', { name: '设置商品佣金' })
  await expect(sheet).toBeVisible()
  for (const [label, amount] of [
    ['带货佣金', direct],
    ['管理佣金', management],
  ]) {
    for (const field of await sheet.getByLabel(label).all()) await field.fill(amount)
  }
  await button(page, '确定').click()
  return sheet
}

test('a shop applies for a chain and, once approved, puts goods into it', async ({
  page,
  signIn,
  mall,
  context,
}) => {
  await signIn('owner01')
  await page.goto('/#/pages/aggregatedlink/applyillu')
  const version = page.getByRole('region', { name: 'Linkrova V2.0' })
  await version.getByRole('button', { name: '申请开通' }).click()
  await page.getByLabel('供应链名称').fill('果园双轨')
  await page.getByLabel('供应链说明').fill('买过的水果推荐给朋友。')
  await addPicture(page, '供应链图标 上传图片')
  await addPicture(page, '供应链封面 上传图片')

  // The chain itself is stored; the application is not, and goes out alone the second time.
  await refuse(page, '/createenlighten', '服务繁忙')
  await button(page, '提交').click()
  await page.getByRole('dialog').getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('开通申请（服务繁忙）')).toBeVisible()
  await button(page, '提交').click()
  await page.getByRole('dialog').getByRole('button', { name: '提交' }).click()
  await expect(version.getByRole('button', { name: '审核中' })).toBeVisible()
  const chains = mall.store.chains.all().filter(({ name }) => name === '果园双轨')
  expect(chains).toHaveLength(1)

  const operator = await context.newPage()
  await approve(operator, '果园双轨')

  await openOnTop(page, `/pages/aggregatedlink/aggregatedgoods?id=${chains[0].ID}`)
  const free = mall.store.goods
    .all()
    .filter(
      ({ ID, ShopID, status, isOnSale }) =>
        ShopID === 301 &&
        status === 2 &&
        isOnSale &&
        !mall.store.chainGoods.all().some(({ goods_id }) => goods_id === ID),
    )
  const [first, second] = free
  const choose = async (name: string) => {
    await button(page, '添加商品').click()
    await page.getByRole('searchbox', { name: '商品名称' }).fill(name)
    await button(page, '搜索').click()
    await page.getByRole('dialog', { name: '选择商品' }).getByRole('button', { name }).click()
  }
  await choose(first.name)
  await (await pay(page, '1', '0.5')).waitFor({ state: 'hidden' })

  await choose(second.name)
  await refuse(page, '/insertchainsku', '服务繁忙')
  const sheet = await pay(page, '2', '0.25')
  await expect(sheet.getByRole('alert')).toContainText(second.name)
  await button(page, '确定').click()
  await expect(sheet).toBeHidden()

  for (const [item, commissions] of [
    [first, [100, 50]],
    [second, [200, 25]],
  ] as const) {
    const offers = mall.store.chainSkus.all().filter(({ goods_id }) => goods_id === item.ID)
    expect(offers.map(({ sku_id }) => sku_id).sort()).toEqual(
      mall.store.skus
        .all()
        .filter(({ goodsID }) => goodsID === item.ID)
        .map(({ ID }) => ID)
        .sort(),
    )
    for (const offer of offers) expect([offer.first_proportion, offer.second_proportion]).toEqual(commissions)
  }
  await expect(page.getByText('当前状态：待审核')).toHaveCount(2)
  await approve(operator, first.name)
  await approve(operator, second.name)
  await page.reload()
  await expect(page.getByText('当前状态：审核已通过')).toHaveCount(2)
})

test('a chain that was never applied for is gone on with, and its identities get their goods', async ({
  page,
  signIn,
  mall,
}) => {
  const [first] = mall.store.chains.all()
  const chain = mall.store.chains.create({ ...first, name: '果园经销', version_id: 3 })
  await signIn('owner01')
  await page.goto('/#/pages/aggregatedlink/applyillu')
  const version = page.getByRole('region', { name: 'Linkrova V3.0' })
  await button(page, '申请开通').and(version.getByRole('button')).click()
  await expect(page.getByText('还没有提交开通申请')).toBeVisible()
  await expect(page.getByLabel('供应链名称')).toHaveValue('果园经销')

  await page.getByLabel('名称', { exact: true }).fill('果农')
  await button(page, '选择商品').click()
  await page.getByRole('searchbox', { name: '商品名称' }).fill('云南蓝莓')
  await button(page, '搜索').click()
  await page
    .getByRole('dialog', { name: '选择商品' })
    .getByRole('button', { name: /云南蓝莓 4盒装/ })
    .click()
  await (await pay(page, '100', '0')).waitFor({ state: 'hidden' })

  const submit = async () => {
    await button(page, '提交').click()
    await page.getByRole('dialog').getByRole('button', { name: '提交' }).click()
  }
  await refuse(page, '/createSpecialGoods', '服务繁忙')
  await submit()
  await expect(page.getByText(/^指定商品 云南蓝莓/)).toBeVisible()
  const review = () => mall.store.chainReviews.all().find(({ chain_id }) => chain_id === chain.ID)
  expect(review()).toBeUndefined()
  await submit()
  await expect(version.getByRole('button', { name: '审核中' })).toBeVisible()

  const identities = mall.store.chainIdentities.all().filter(({ chain_id }) => chain_id === chain.ID)
  expect(identities.map(({ identity_name }) => identity_name)).toEqual(['果农'])
  const bound = mall.store.specialGoods
    .all()
    .filter(({ chain_identity_id }) => chain_identity_id === identities[0].ID)
  expect(bound).toHaveLength(1)
  // 26 % of 44.90 yuan without the fee.
  const offer = mall.store.chainSkus.all().find(({ sku_id }) => sku_id === 12350)
  expect(offer?.first_proportion).toBe(1160)
})

test('a specification that the shop adds later gets its commissions, which the operator sees first', async ({
  page,
  signIn,
  mall,
}) => {
  const item = mall.store.chainGoods.all().find(({ goods_name }) => goods_name.startsWith('赣南脐橙 10斤装'))!
  const known = mall.store.skus.all().filter(({ goodsID }) => goodsID === item.goods_id)
  const { ID, ...sku } = known[0]
  const added = mall.store.skus.create({ ...sku, skuName: '家庭装' })
  const pays = () =>
    mall.store.chainSkus
      .all()
      .filter(({ goods_id }) => goods_id === item.goods_id)
      .map(({ sku_id, first_proportion, second_proportion }) => [sku_id, first_proportion, second_proportion])
  const before = pays()

  await signIn('owner01')
  await page.goto('/#/pages/aggregatedlink/aggregatedgoods?id=1')
  await button(page, '管理详情').first().click()
  await expect(page.getByText('新增的规格还没有佣金：家庭装')).toBeVisible()
  await button(page, '设置佣金').click()
  const fields = page.getByRole('region', { name: '规格 家庭装' })
  await fields.getByLabel('带货佣金').fill('3')
  await fields.getByLabel('管理佣金').fill('1.5')
  await button(page, '确定').click()
  await expect(page.getByText('已提交审核')).toBeVisible()

  expect(pays()).toEqual([...before, [added.ID, 300, 150]])
  expect(mall.store.chainGoods.find(item.ID)!.status).toBe(0)
})
