/*
 * Checks what the settings pages keep, clear and report: the picture cache, the recommendation
 * switch, the search for a new version and the saved QR card. Reloads separate what was really
 * stored from what was merely on the screen.
 */
import { expect, test } from './mall'
import { button, sessionRecord } from './phone'

test('settings clear the cache, and recommendations stay as the user wants them', async ({
  page,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/setting/setting')
  await page.evaluate(async () => {
    // The body is 1536 bytes, and 1536 / 1024 = 1.5, hence the 1.50KB expected below.
    await (await caches.open('pictures')).put('/a', new Response('a'.repeat(1536)))
  })
  await page.reload()
  const clear = page.getByRole('button', { name: /清除缓存/ })
  await expect(clear).toContainText('1.50KB')
  await clear.click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('alert')).toHaveText('缓存清理完成')
  await expect(clear).toContainText('缓存 0B')

  await button(page, '隐私设置').click()
  await button(page, '推荐管理').click()
  await page.getByRole('switch', { name: '个性化推荐' }).click()
  await page.reload()
  await expect(page.getByRole('switch', { name: '个性化推荐' })).not.toBeChecked()
  // utoken must still be there: neither clearing the cache nor turning the switch may sign the
  // user out.
  expect(await sessionRecord(page)).toMatchObject({ isSwitch: false, utoken: expect.anything() })
})

test('the about page finds a new version, says when there is none and when nobody answers', async ({
  page,
  mall,
}) => {
  await page.goto('/#/pages/user/setting/about')
  const look = button(page, '检查更新')
  await look.click()
  await expect(page.getByRole('alert')).toHaveText('已是最新版本')

  // Aborting the request plays a server that can't be reached, which must not be reported as being
  // up to date.
  await page.route('**/getEditionList?*', route => route.abort())
  await look.click()
  await expect(page.getByRole('alert')).toHaveText('获取版本更新出错')

  await page.unroute('**/getEditionList?*')
  // The page stays open meanwhile, so each click has to ask again instead of reusing the first
  // answer.
  mall.store.editions.update(1, { edition_number: 101, edition_name: '1.1.0' })
  await look.click()
  await expect(page.getByRole('dialog', { name: '版本更新' })).toContainText('1.1.0')
})

test('the QR card is saved as a picture', async ({ page }) => {
  await page.goto('/#/pages/user/myQR/myQR')
  const saved = page.waitForEvent('download')
  await button(page, '保存到相册').click()
  expect((await saved).suggestedFilename()).toBe('Qr.png')
  await expect(page.getByRole('alert')).toHaveText('保存成功')
})
