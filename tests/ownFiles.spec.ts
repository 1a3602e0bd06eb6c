import { cp, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, test as roads } from './mall'
import { button, openOnTop } from './phone'

/** The client of these roads can be replaced by a newer one. */
const test = roads.extend({
  client: async ({}, use) => {
    const folder = await mkdtemp(join(tmpdir(), 'client-'))
    await cp('dist', folder, { recursive: true })
    await use(folder)
    await rm(folder, { recursive: true })
  },
})
test.use({ serviceWorkers: 'allow' })

/** A first visit, until the phone has kept the app's files. */
async function visit(page: Page) {
  await page.goto('/')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await page.waitForFunction(() => navigator.serviceWorker.controller)
}

test('without a connection the app starts and its long texts open, until the cache is cleared', async ({
  page,
  context,
}) => {
  await visit(page)
  await context.setOffline(true)
  await openOnTop(page, '/pages/login/services/privacy')
  await expect(page.getByRole('heading', { name: /隐私权?政策/ }).first()).toBeVisible()
  await page.goto('/#/pages/login/login')
  await page.reload()
  await button(page, '《橙屿商城隐私政策》').click()
  await expect(page.getByRole('heading', { name: /隐私权?政策/ }).first()).toBeVisible()

  await context.setOffline(false)
  await page.goto('/#/pages/user/setting/setting')
  const clear = page.getByRole('button', { name: /清除缓存/ })
  await expect(clear).toContainText(/缓存 [\d.]+MB/)
  await clear.click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(clear).toContainText('缓存 0B')
})

test('the next start takes a new version, while the running one keeps its files', async ({
  page,
  client,
}) => {
  await visit(page)
  const start = join(client, 'index.html')
  await writeFile(start, (await readFile(start, 'utf8')).replace('<head>', '<head><meta name="newer">'))
  await rm(join(client, 'assets'), { recursive: true })
  await openOnTop(page, '/pages/login/services/settled')
  await expect(page.getByRole('heading', { name: /协议/ }).first()).toBeVisible()

  await page.reload()
  await expect(page.locator('meta[name=newer]')).toHaveCount(1)
})
