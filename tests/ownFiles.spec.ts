/*
 * Checks how the app lives with its own files: kept by a service worker for use without a
 * connection, and replaced when a new version is released. The tests run against a private copy of
 * the built client, which release rewrites in place as a host would during a deployment. Moving
 * the assets folder away and back plays a release whose files are not all there yet. The first
 * tests need the worker; the last group blocks it, so that pages ask the host directly.
 */
import { cp, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, test as roads } from './mall'
import { button, openOnTop } from './phone'

/** The client of these roads can be replaced by a newer one. */
const test = roads.extend({
  // Copies the finished build for one test and removes it afterwards, so dist must exist
  // beforehand and is not changed by a release. Whatever comes after use runs once the test is
  // over.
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
  // On a first visit the page has no controller until a worker is active and has taken it over.
  // Going offline before that would leave the app without its files.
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
  // The step before changed only the part after "#". The reload makes the browser fetch the whole
  // app again while it is offline.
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

/** Puts another version in the place of the client: all its scripts and styles have new names. */
async function release(client: string) {
  // "index-Ab12Cd34.js" becomes "index-newAb12Cd34.js", and a second release puts another "new"
  // before the first. Names and contents go through the same replacement, so imports still find
  // their files.
  const newer = (text: string) => text.replace(/-([\w-]{8,}\.(js|css))\b/g, '-new$1')
  const names = (await readdir(join(client, 'assets'))).map(name => `assets/${name}`)
  const changed = ['index.html', 'sw.js', ...names].map(async name => {
    const file = join(client, name)
    const text = newer(await readFile(file, 'utf8'))
    // index.html and sw.js carry no such ending and are written back under their old names; the
    // old scripts and styles are really gone, as an open page will notice.
    await rm(file)
    // The host does without the compressed copies.
    if (/(js|css|html)$/.test(name)) await writeFile(join(client, newer(name)), text)
  })
  await Promise.all(changed)
}

const newVersion = (page: Page) => page.locator('script[type=module][src*=-new]')

test('the next start takes a new version once its files are there, while the running one keeps its own', async ({
  page,
  client,
}) => {
  await visit(page)
  await release(client)
  const [assets, later] = [join(client, 'assets'), join(client, 'later')]
  // The new index.html and worker are there, but the scripts they name are not. The running
  // version must keep working from what it has kept, even for a page not opened before and after a
  // reload.
  await rename(assets, later)
  await openOnTop(page, '/pages/login/services/settled')
  const text = page.getByRole('heading', { name: /协议/ }).first()
  await expect(text).toBeVisible()
  await page.reload()
  await expect(text).toBeVisible()
  await expect(newVersion(page)).toHaveCount(0)

  // The host's answer for a missing script, as an earlier worker kept it.
  const script = /\/assets\/[^"']+\.js/.exec(await readFile(join(client, 'index.html'), 'utf8'))![0]
  // Puts HTML into the cache under the address of the new start script. If the worker took that
  // for the script, the new version could not start after the files have come back.
  await page.evaluate(async script => {
    const answer = new Response('<!doctype html>', { headers: { 'content-type': 'text/html' } })
    await (await caches.open('app')).put(script, answer)
  }, script)
  await rename(later, assets)
  await page.reload()
  await expect(text).toBeVisible()
  await expect(newVersion(page)).toHaveCount(1)
})

test.describe('before the phone keeps the files', () => {
  test.use({ serviceWorkers: 'block' })

  test('an open app leads to the new version where it lacks a page or a sheet', async ({ page, client }) => {
    // From the first question on, others can be put without the host.
    await page.goto('/#/pages/user/setting/setting')
    await page.getByRole('button', { name: /清除缓存/ }).click()
    await button(page, '取消').click()
    await openOnTop(page, '/pages/goods/goods?id=1247')
    const buy = page.getByRole('button', { name: '直接购买' })
    await expect(buy).toBeVisible()
    await release(client)
    // The sheet's code has not been loaded yet, and the release has removed the name under which
    // this version knows it. Instead of failing, the app offers the update and then returns to the
    // same goods.
    await buy.click()
    await page.getByRole('dialog', { name: '发现新版本' }).getByRole('button', { name: '立即更新' }).click()
    await expect(newVersion(page)).toHaveCount(1)
    await expect(buy).toBeVisible()

    await release(client)
    // The same once more, with a page missing instead of a sheet.
    await openOnTop(page, '/pages/login/services/settled')
    await button(page, '立即更新').click()
    await expect(page.getByRole('heading', { name: /协议/ }).first()).toBeVisible()

    await release(client)
    const [assets, later] = [join(client, 'assets'), join(client, 'later')]
    await rename(assets, later)
    // The query changes the address before the "#", so the document is really loaded again. Its
    // start scripts cannot be found, and the alert has to come without them.
    await page.goto('/?again')
    await expect(page.getByRole('alert')).toContainText('商城暂时无法打开')
    await rename(later, assets)
    await button(page, '重新加载').click()
    await expect(page.locator('#app .goods-card').first()).toBeVisible()
  })
})
