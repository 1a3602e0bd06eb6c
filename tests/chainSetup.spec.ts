/*
 * Takes the form that sets up a chain through interruptions: lost answers, refused requests, slow
 * loading and a specification added later. The tests break one step, submit again, and then look
 * into the mall's store to see that nothing is missing or stored twice. The page's messages tell
 * when a step has ended, so they are awaited before the store is read or the next fault is set up.
 */
import { expect, test } from './mall'
import { delayAnswer, loseAnswer, refuse } from './network'
import { button } from './phone'
import { addPicture, fillIn, offerItem } from './shopkeeping'

test('a chain that was never applied for is gone on with, and its identities get their goods', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('owner01')
  await page.goto('/#/pages/aggregatedlink/applyillu')
  const version = page.getByRole('region', { name: 'Linkrova V3.0' })
  // The page must have read its chains before the next one is created; otherwise it would know of
  // it from the start and the button pressed below might not be offered.
  await expect(version).toBeVisible()
  // Made since the page was read, as by a form that has failed halfway.
  const [first] = mall.store.chains.all()
  const chain = mall.store.chains.create({ ...first, name: '果园经销', version_id: 3 })
  await button(page, '申请开通').and(version.getByRole('button')).click()
  await expect(page.getByText('还没有提交开通申请')).toBeVisible()
  await expect(page.getByLabel('供应链名称')).toHaveValue('果园经销')

  await page.getByLabel('名称', { exact: true }).fill('果民')
  await button(page, '选择商品').click()
  await expect(await offerItem(page, '云南蓝莓 4盒装', '100', '0')).toBeHidden()

  const submit = async () => {
    await button(page, '提交').click()
    await page.getByRole('dialog').getByRole('button', { name: '提交' }).click()
  }
  // An answer is lost here, not the request, so the page reports a failure though the identity may
  // already be stored. Renaming it before the next attempt shows whether that attempt changes the
  // stored identity or adds another: only 果农 may remain.
  await loseAnswer(page, '/createChainUserIdentity', 2)
  await submit()
  await expect(page.getByText(/^成员角色 果民/)).toBeVisible()
  await page.getByLabel('名称', { exact: true }).fill('果农')
  await refuse(page, '/createSpecialGoods', '服务繁忙')
  await submit()
  await expect(page.getByText(/^指定商品 云南蓝莓/)).toBeVisible()
  const review = () => mall.store.chainReviews.all().find(({ chain_id }) => chain_id === chain.ID)
  // The application goes out last. While an identity still lacks its goods, there must be no
  // review for the operator.
  expect(review()).toBeUndefined()
  await submit()
  await expect(version.getByRole('button', { name: '审核中' })).toBeVisible()

  const identities = mall.store.chainIdentities.all().filter(({ chain_id }) => chain_id === chain.ID)
  expect(identities.map(({ identity_name }) => identity_name)).toEqual(['果农'])
  const bound = mall.store.specialGoods
    .all()
    .filter(({ chain_identity_id }) => chain_identity_id === identities[0].ID)
  // Goods were sent twice, refused the first time, and must be bound once.
  expect(bound).toHaveLength(1)
  // 26 % of 44.90 yuan without the fee.
  const offer = mall.store.chainSkus.all().find(({ sku_id }) => sku_id === 12350)
  // Stored in hundredths of a yuan: 26 % of 44.90 is 11.67, and the fee brings it down to 11.60.
  expect(offer?.first_proportion).toBe(1160)
})

test('hidden fields hold up no chain, and an item of one that was stored in part can be chosen again', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('owner01')
  await page.goto('/#/pages/aggregatedlink/createaggregated?version=3')
  await fillIn(page, { 供应链名称: '果园经销', 供应链说明: '买过的水果推荐给朋友。' })
  for (const field of ['供应链图标', '供应链封面']) await addPicture(page, `${field} 上传图片`)
  // Opens the period fields, fills in the start alone and hides them again. The half-filled period
  // must not stop the submission.
  await page.getByText('使用', { exact: true }).click()
  await page.getByLabel('活动时间起始').fill('2099-01-01')
  await page.getByText('不使用', { exact: true }).click()
  await fillIn(page, { 名称: '果农', '返利（%）': '26' })
  await page.getByText('商品带货佣金', { exact: true }).click()
  const choose = async () => {
    await button(page, '选择商品').click()
    await expect(await offerItem(page, '云南蓝莓 4盒装', '1', '0')).toBeHidden()
  }
  const submit = async () => {
    await button(page, '提交').click()
    await page.getByRole('dialog').getByRole('button', { name: '提交' }).click()
  }
  await choose()
  await refuse(page, '/createSpecialGoods', '服务繁忙')
  await submit()
  await expect(page.getByText(/^指定商品 云南蓝莓/)).toBeVisible()
  // The item was partly stored when the request was refused. Taking it out and choosing it anew
  // must not collide with what is left of it.
  await page.getByRole('button', { name: /^移除云南蓝莓/ }).click()
  await choose()
  await submit()
  await expect(page.getByText('已提交')).toBeVisible()
  expect(mall.store.chainReviews.all().at(-1)).toMatchObject({ version: 3, status: 1 })
})

test('an item that loads slowly stays with the identity for which it was opened', async ({
  page,
  signIn,
  mall,
}) => {
  // Skips the chain's first item and gives the second to identity 1, so that levels 1 and 2 each
  // have an item to open.
  const [, other] = mall.store.chainGoods.all().filter(({ chain_id }) => chain_id === 3)
  mall.store.specialGoods.create({ chain_identity_id: 1, goods_id: other.goods_id })
  await signIn('owner05')
  await page.goto('/#/pages/aggregatedlink/createaggregated?version=3&id=3')
  const itemsOf = (level: number) =>
    page.getByRole('article', { name: `等级${level}` }).getByRole('button', { name: /^修改/ })
  // The answer is held back until arrive is called, so level 2 is clicked while the item of level
  // 1 is still loading.
  const arrive = await delayAnswer(page, '/getchainsku')
  await itemsOf(1).click()
  await itemsOf(2).click()
  arrive()
  await button(page, '确定').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  // Had the late answer been filed under the wrong level, one would now show two items and the
  // other none.
  for (const level of [1, 2]) await expect(itemsOf(level)).toHaveCount(1)
})

test('a specification that the shop adds later gets its commissions, which the operator sees first', async ({
  page,
  signIn,
  mall,
}) => {
  const item = mall.store.chainGoods.all().find(({ goods_name }) => goods_name.startsWith('赣南脐橙 10斤装'))!
  const known = mall.store.skus.all().filter(({ goodsID }) => goodsID === item.goods_id)
  // The ID is left out of the copy, so the new specification does not claim that of the existing
  // one.
  const { ID, ...sku } = known[0]
  const added = mall.store.skus.create({ ...sku, skuName: '家庭装' })
  const pays = () =>
    mall.store.chainSkus
      .all()
      .filter(({ goods_id }) => goods_id === item.goods_id)
      .map(({ sku_id, first_proportion, second_proportion }) => [sku_id, first_proportion, second_proportion])
  // Taken after the specification is added but before it has commissions, so it holds the old rows
  // alone.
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

  // 3 and 1.5 yuan are stored as 300 and 150. The earlier rows must come back unchanged and in the
  // same order, with the new one behind them.
  expect(pays()).toEqual([...before, [added.ID, 300, 150]])
  // The item goes back to waiting for the operator, although only one specification was added.
  expect(mall.store.chainGoods.find(item.ID)!.status).toBe(0)
})
