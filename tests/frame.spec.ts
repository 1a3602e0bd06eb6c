import { orderStatus } from '../src/features/order/records'
import { expect, test } from './mall'
import { button, toEnd } from './phone'

test('a list in a sheet goes on to its end', async ({ page, mall, signIn }) => {
  // The shop has one who goes out to people.
  const { ID, ...helper } = mall.store.assistants.all()[0]
  for (let number = ID + 2; number < ID + 46; number++) {
    mall.store.assistants.create({ ...helper, username: `helper${number}` })
  }
  const order = mall.store.orders
    .all()
    .find(({ is_serve, status }) => is_serve && status === orderStatus.paid)!
  await signIn('owner01')
  await page.goto('/#/pages/shop/order/ordermanagement?tbIndex=2')
  await page.locator('.order-row', { hasText: order.order_id }).getByRole('button', { name: '发货' }).click()
  await button(page, '派单').click()

  const sheet = page.getByRole('dialog')
  const people = sheet.getByRole('listitem')
  for (const count of [10, 20, 30, 40, 45]) {
    await expect(people).toHaveCount(count)
    await people.last().scrollIntoViewIfNeeded()
  }
  await expect(sheet.getByText('没有更多了')).toBeVisible()
})

test('nothing lies under a bar at the foot of its page', async ({ page, signIn }) => {
  await signIn('buyer01')
  for (const [route, bar] of [
    ['/pages/goods/goods?id=1024', '直接购买'],
    ['/pages/user/address/address', '新增地址'],
    ['/pages/tabBar/home/home', '我的'],
  ]) {
    await page.goto(`/#${route}`)
    await page.reload()
    const foot = page.locator('.page-foot').getByRole('button', { name: bar })
    await expect(foot).toBeVisible()
    await page.getByRole('main').getByRole('listitem').or(page.locator('.goods-card')).first().waitFor()
    await toEnd(page)
    const top = (await page.locator('.page-foot').boundingBox())!.y
    const end = await page.getByRole('main').evaluate(main => main.getBoundingClientRect().bottom)
    expect(end).toBeLessThanOrEqual(top)
    for (const floating of await page.locator('.floating-corner button').all()) {
      const { y, height } = (await floating.boundingBox())!
      expect(y + height).toBeLessThan(top)
    }
  }
})
