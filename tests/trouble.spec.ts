import { expect, test } from './mall'
import { button } from './phone'

test('back closes what lies over a page, the uppermost first, and only then leaves it', async ({ page }) => {
  await page.goto('/#/pages/tabBar/home/homes')
  await page.evaluate(() => (location.hash = '/pages/tabBar/home/home'))
  await button(page, '分享').click()
  await page.getByText('生成图片').click()
  await button(page, '查看大图').click()

  const preview = page.locator('.van-image-preview')
  await expect(preview).toBeVisible()
  await page.goBack()
  await expect(preview).toBeHidden()
  await expect(button(page, '查看大图')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(button(page, '查看大图')).toBeHidden()
  await expect(page).toHaveURL(/home\/home$/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/homes$/)
})

test('a page opened without connection comes back whole, and left-out pictures by themselves', async ({
  page,
  context,
}) => {
  await page.goto('/#/pages/tabBar/home/homes')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await context.setOffline(true)
  await page.evaluate(() => (location.hash = '/pages/tabBar/home/home'))
  const tryAgain = button(page, '点此重试')
  await expect(tryAgain).toBeVisible()
  await expect(page.locator('[data-missing]')).not.toHaveCount(0)

  await context.setOffline(false)
  await expect(page.locator('[data-missing]')).toHaveCount(0)
  await tryAgain.click()
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await expect(page.getByRole('tab', { name: '美食零食' })).toBeVisible()
  await expect(button(page, '五元小铺')).toBeVisible()
})
