/*
 * Follows links and pictures from the person who shares them to the one who opens them: scanned
 * codes, posters, greetings, invitations, the map and shared goods. QR codes are made with a
 * library and shown to the app, or read back from what the app has drawn, so that the address
 * inside is compared and not just the look. Browser features that a test can't operate, the camera
 * and the share sheet, are replaced inside the page.
 */
import type { Page } from '@playwright/test'
import { readFile } from 'node:fs/promises'
import { encodeQR } from 'qr'
import { expect, test } from './mall'
import { loseRequest } from './network'
import { button, drag, readCode, signInByForm } from './phone'

/** Lets the phone's camera look at a QR code. */
async function showToCamera(page: Page, text: string) {
  // Paints the code on a canvas and passes its stream off as the camera. This holds only for the
  // current document, so call it after the page has loaded and before the scanner opens.
  await page.evaluate(
    rows => {
      const scene = document.createElement('canvas')
      scene.width = scene.height = 640
      const brush = scene.getContext('2d')!
      // A captured canvas yields a new frame only when it is painted, so it is repainted every 50
      // ms to keep the picture coming for a scanner that starts later.
      setInterval(() => {
        brush.fillStyle = '#fff'
        brush.fillRect(0, 0, 640, 640)
        brush.fillStyle = '#000'
        // A cell is 10 pixels wide and the code starts at 90, so the cell in column 2 of row 3 is
        // painted at 110, 120. The white left around it helps the scanner find the code.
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

test('a code in a picture of the album is read', async ({ page, baseURL }) => {
  await page.goto('/')
  await page.getByRole('button', { name: '扫一扫' }).click()
  await button(page, '确定').click()
  // Waits for the chooser before the click that opens it, since the file can only be handed over
  // through this event.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册选择' }).click()
  const buffer = Buffer.from(
    encodeQR(`${baseURL}/#/pages/user/setting/about?from=album`, 'gif', { scale: 8 }),
  )
  await (await chooser).setFiles({ name: 'code.gif', mimeType: 'image/gif', buffer })
  await expect(page).toHaveURL(/\/pages\/user\/setting\/about\?from=album$/)
})

test('the poster is drawn, on the second try when it must, and its QR code leads to the mall', async ({
  page,
  baseURL,
}) => {
  await page.goto('/')
  // The home page has to show its pictures before they are blocked, so that the failure below
  // belongs to the poster.
  await expect(page.getByRole('main').locator('img[src*="/pictures/goods/"]').first()).toBeVisible()

  // Starts from the share button each time, so a failed try must leave the page usable for the
  // next one.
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

test('a greeting on an own photo is sent as it stands on the screen, its QR code too', async ({
  page,
  baseURL,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/official/bless/bless?goodsid=1024&shopid=308&userid=5')
  await expect(page.getByText('木棉服饰')).toBeVisible()
  await button(page, '更换壁纸').click()
  const chooser = page.waitForEvent('filechooser')
  await button(page, '我的相册').click()
  // A plain green ground whose colour is easy to find again: #0a0 is 0, 170, 0 in decimal.
  const green = `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="800"><path fill="#0a0" d="M0 0h400v800H0z"/></svg>`
  await (await chooser).setFiles({ name: '山.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(green) })

  await page.getByLabel('祝福语').click()
  await page.getByLabel('放大文字').click()
  await page.getByRole('button', { name: '祝福语' }).click()
  await page.getByRole('button', { name: /^中午好/ }).click()
  // Index 0 is the text that was there already, so nth(text) is the one just added. Even the
  // twentieth must appear within the screen, where it can be reached.
  for (let text = 1; text <= 20; text++) {
    await page.getByLabel('添加文字').click()
    await expect(page.getByLabel('祝福语', { exact: true }).nth(text)).toBeInViewport()
  }
  const code = page.getByRole('img', { name: '二维码' })
  const { x, y } = (await code.boundingBox())!
  // The code is grabbed 30 pixels inside its corner and dropped at x = 60, so its left edge should
  // come to rest near 30, which the check below 60 confirms.
  await drag(page, [
    { x: x + 30, y: y + 30 },
    { x: 60, y: 420 },
  ])
  await expect.poll(async () => (await code.boundingBox())!.x).toBeLessThan(60)

  await button(page, '发送').click()
  const saved = page.waitForEvent('download')
  await page.getByText('微信', { exact: true }).click()
  const picture = await readFile(await (await saved).path(), 'base64')
  // Replaces the whole page with the saved file, so what is read next can't come from the editor.
  await page.setContent(`<img src="data:image/png;base64,${picture}">`)
  expect(await readCode(page.getByRole('img'))).toBe(
    `${baseURL}/#/pages/goods/goods?id=1024&shopid=308&userid=5`,
  )
  const ground = await page.getByRole('img').evaluate((image: HTMLImageElement) => {
    const brush = new OffscreenCanvas(1, 1).getContext('2d')!
    // The shift brings the pixel in the middle, 20 above the bottom edge, onto the single pixel of
    // the canvas. It shows whether the photo fills the picture down there.
    brush.drawImage(image, -image.naturalWidth / 2, 20 - image.naturalHeight)
    return [...brush.getImageData(0, 0, 1, 1).data]
  })
  expect(ground).toEqual([0, 170, 0, 255])
})

test('an invitation names who invites, and never an owner as a buyer', async ({
  page,
  mall,
  baseURL,
  signIn,
  phoneOf,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/inviter/inviter')
  const link = `${baseURL}/#/pages/login/login?shopid=301`
  const code = (phone: Page) => readCode(phone.getByRole('img', { name: '二维码' }))
  // A buyer's code carries both the user id and the phone number.
  expect(await code(page)).toBe(`${link}&userid=5&sharephone=13800000001`)

  await page.goto('/#/pages/official/phone?goodsid=1024')
  await button(page, 'ddada').click()
  await expect(page.getByRole('alert')).toHaveText('已邀请')
  expect(mall.store.invitations.all()).toMatchObject([{ sharer: 5, good_id: 1024, shop_id: 301 }])

  const shop = await phoneOf('owner01')
  // The address names user 5, yet the owner's code must not: it carries the shop's phone number
  // and no userid.
  await shop.goto('/#/pages/inviter/inviter?userid=5')
  expect(await code(shop)).toBe(`${link}&sharephone=057188010301`)
})

test('the map joins the user and the place, and hands the place to the map application', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.277, longitude: 120.15 })

  // The tags in the title must show up as plain text on the map and reach the map application
  // unchanged.
  const place = { lat: 30.25, lng: 120.19, title: '<b>果园</b>', addres: '龙井路 1 号' }
  await page.goto(`/#/pages/map/map?mapData=${encodeURIComponent(JSON.stringify(place))}`)
  await expect(page.getByText('浙江省杭州市西湖区')).toBeVisible()
  await expect(page.getByText('<b>果园</b>')).toBeVisible()
  await expect(page.locator('path[stroke="#ff0004"]')).toBeVisible()

  // Listens on the context rather than the page, so the request is also caught if the map opens in
  // another tab.
  const opened = context.waitForEvent('request', request => request.url().startsWith('https://'))
  await page.getByRole('button', { name: '打开' }).click()
  const { searchParams } = new URL((await opened).url())
  // The order is longitude first, then latitude, the reverse of how place lists them.
  expect(searchParams.get('position')).toBe('120.19,30.25')
  expect(searchParams.get('name')).toBe('<b>果园</b>')
})

// No permission for the position is granted here, which the app has to treat as a refusal.
test('a refused position leaves the place on the map', async ({ page }) => {
  await page.goto('/#/pages/map/map?mapData={"lat":30.25,"lng":120.19,"title":"果园"}')
  await expect(page.getByText('无法获取您的位置')).toBeVisible()
  await expect(page.getByText('果园', { exact: true })).toBeVisible()
})

test('a shared item opens for somebody else and binds them to the sharer, their shop and their chain key', async ({
  page,
  signIn,
  mall,
  phoneOf,
}) => {
  // Runs before the page's own scripts in each document that is loaded, so the app finds sharing
  // supported from the start.
  await page.addInitScript(() => {
    navigator.canShare = () => true
    navigator.share = async ({ url, title } = {}) => {
      // The title is stored before the address. The test waits for the address only, and so can
      // rely on the title being there too.
      sessionStorage.setItem('title', title!)
      sessionStorage.setItem('shared', url!)
    }
  })
  const { goods_id, goods_name } = mall.store.chainGoods.all()[1]
  // Without a name on the item, the shop's name in the shared title has to come from somewhere
  // else.
  mall.store.goods.update(goods_id, { ShopName: undefined })
  let lost = 0
  // Counts the failed requests for the sharer's places in the chain. It has to listen before the
  // item opens, as the first of them fails then.
  page.on('requestfailed', request => void (lost += Number(request.url().includes('getChainUserID'))))
  await loseRequest(page, '/getChainUserID', 2)
  await signIn('buyer01')
  await page.goto(`/#/pages/goods/goods?id=${goods_id}`)
  await expect(page.getByRole('button', { name: '链信息' })).toBeVisible()
  // The sharer's places in the chain were lost when the item opened, and the share asks for them again.
  await expect.poll(() => lost).toBe(2)
  await page.getByRole('button', { name: '分享', exact: true }).first().click()
  await page.getByRole('button', { name: /微信$/ }).click()
  // The chain key chosen here is what should reach the next buyer as chain_key_id 2.
  await page.getByRole('radio', { name: '办公室拼单' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  const link = await page.waitForFunction(() => sessionStorage.getItem('shared'))
  expect(await page.evaluate(() => sessionStorage.getItem('title'))).toBe('果然鲜生-好物分享')

  await signIn('buyer02')
  // The same page now plays the receiver, and the blank page in between makes the shared link
  // start the app anew.
  await page.goto('about:blank')
  const address = (await link.jsonValue())!
  await page.goto(address)
  await expect(page.getByText(goods_name).first()).toBeVisible()
  await page.getByRole('button', { name: /直接购买/ }).click()
  // User 6 is buyer02 and share_id 5 is buyer01. The array has one element, so the share is
  // recorded once for somebody who was signed in already.
  await expect
    .poll(() => mall.store.invites.all())
    .toMatchObject([{ user_id: 6, share_id: 5, shop_id: 301, goods_id, chain_id: 1, chain_key_id: 2 }])

  // Signing in on the way opens the item anew, and tells of the share again.
  const guest = await phoneOf()
  // The guest also loses the request for the item's chain, yet the invite must carry the chain and
  // key, which the link has to supply.
  await loseRequest(guest, '/getgoodschain')
  await guest.goto(address)
  await guest.getByRole('button', { name: /直接购买/ }).click()
  await signInByForm(guest, 'supplier01')
  await expect(guest.getByRole('button', { name: /^立即支付/ })).toBeVisible()
  const ofGuest = () => mall.store.invites.all().filter(({ user_id }) => user_id === 7)
  // More than one record is expected here, and the loop below requires each of them to name the
  // same sharer, item, chain and key.
  await expect.poll(() => ofGuest().length).toBeGreaterThan(1)
  for (const invite of ofGuest())
    expect(invite).toMatchObject({ share_id: 5, goods_id, chain_id: 1, chain_key_id: 2 })
})
