import type { Page } from '@playwright/test'
import { encodeQR } from 'qr'
import { expect, test } from './mall'
import { readCode } from './phone'

/** Lets the phone's camera look at a QR code. */
async function showToCamera(page: Page, text: string) {
  await page.evaluate(
    rows => {
      const scene = document.createElement('canvas')
      scene.width = scene.height = 640
      const brush = scene.getContext('2d')!
      setInterval(() => {
        brush.fillStyle = '#fff'
        brush.fillRect(0, 0, 640, 640)
        brush.fillStyle = '#000'
        rows.forEach((row, y) =>
          row.forEach((dark, x) => dark && brush.fillRect(90 + x * 10, 90 + y * 10, 10, 10)),
        )
      }, 50)
      navigator.mediaDevices.getUserMedia = async () => scene.captureStream()
    },
    encodeQR(text, 'raw'),
  )
}

test('a scanned link of the mall opens its page once the user has read why the camera is needed', async ({
  page,
  baseURL,
}) => {
  await page.goto('/')
  await showToCamera(page, `${baseURL}/#/pages/user/setting/about?from=code`)
  await page.getByRole('button', { name: '扫一扫' }).click()
  await expect(page.getByRole('dialog')).toContainText('橙屿商城对扫描权限申请说明')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/\/pages\/user\/setting\/about\?from=code$/)
  await expect(page.getByRole('dialog', { name: '扫一扫' })).toBeHidden()
})

test('the poster is drawn, on the second try when it must, and its QR code leads to the mall', async ({
  page,
  baseURL,
}) => {
  await page.goto('/')
  await expect(page.getByRole('main').locator('img[src*="/pictures/goods/"]').first()).toBeVisible()

  async function makePoster() {
    await page.getByRole('button', { name: '分享', exact: true }).click()
    await page.getByRole('button', { name: '生成图片' }).click()
  }
  await page.route('**/pictures/**', route => route.abort())
  await makePoster()
  await expect(page.getByRole('alert')).toHaveText('海报生成失败，请重试')

  await page.unroute('**/pictures/**')
  await makePoster()
  const poster = page.getByRole('img', { name: '海报' })
  await expect(poster).toBeVisible()
  expect(await readCode(poster)).toBe(`${baseURL}/`)
})

test('the map joins the user and the place, and hands the place to the map application', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.277, longitude: 120.15 })

  const place = { lat: 30.25, lng: 120.19, title: '<b>果园</b>', addres: '龙井路 1 号' }
  await page.goto(`/#/pages/map/map?mapData=${encodeURIComponent(JSON.stringify(place))}`)
  await expect(page.getByText('浙江省杭州市西湖区')).toBeVisible()
  await expect(page.getByText('<b>果园</b>')).toBeVisible()
  await expect(page.locator('path[stroke="#ff0004"]')).toBeVisible()

  const opened = context.waitForEvent('request', request => request.url().startsWith('https://'))
  await page.getByRole('button', { name: '打开' }).click()
  const { searchParams } = new URL((await opened).url())
  expect(searchParams.get('position')).toBe('120.19,30.25')
  expect(searchParams.get('name')).toBe('<b>果园</b>')
})

test('a refused position leaves the place on the map', async ({ page }) => {
  await page.goto('/#/pages/map/map?mapData={"lat":30.25,"lng":120.19,"title":"果园"}')
  await expect(page.getByText('无法获取您的位置')).toBeVisible()
  await expect(page.getByText('果园', { exact: true })).toBeVisible()
})

test('a shared item opens for somebody else and binds them to the sharer, their shop and their chain key', async ({
  page,
  signIn,
  mall,
}) => {
  await page.addInitScript(() => {
    navigator.canShare = () => true
    navigator.share = async data => void sessionStorage.setItem('shared', data!.url!)
  })
  const { goods_id, name } = mall.store.chainGoods.find(mall.store.chainGoods.all()[0].ID)!
  await signIn('buyer01')
  await page.goto(`/#/pages/goods/goods?id=${goods_id}`)
  await expect(page.getByRole('button', { name: '链信息' })).toBeVisible()
  await page.getByRole('button', { name: '分享', exact: true }).first().click()
  await page.getByRole('button', { name: /微信$/ }).click()
  await page.getByRole('radio', { name: '办公室拼单' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  const link = await page.waitForFunction(() => sessionStorage.getItem('shared'))

  await signIn('buyer02')
  await page.goto('about:blank')
  await page.goto((await link.jsonValue())!)
  await expect(page.getByText(name).first()).toBeVisible()
  await page.getByRole('button', { name: /直接购买/ }).click()
  await expect
    .poll(() => mall.store.invites.all())
    .toMatchObject([{ user_id: 6, share_id: 5, shop_id: 301, goods_id, chain_id: 1, chain_key_id: 2 }])
})
