import { findChromium } from '../scripts/prepare.mjs'
import { expect, test } from './mall'
import { button } from './phone'

// Chromium speaks into the microphone by itself.
test.use({
  permissions: ['microphone'],
  launchOptions: {
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})

test('who holds to talk is heard; a finger that moves up drops it', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto('/#/pages/msg/chat/chat?roomid=dc_5-1-0_301-2-0&roomtype=3&ocuid=301-2-0')
  const rows = page.getByRole('main').getByRole('listitem')
  await expect(rows).toHaveCount(20)
  await button(page, '改用语音').click()
  await button(page, '确定').click()
  const bar = (await button(page, '按住 说话').boundingBox())!
  const talk = async (drops: boolean) => {
    await page.mouse.move(bar.x + 50, bar.y + 20)
    await page.mouse.down()
    await expect(page.getByRole('status')).toContainText(/[1-9]″/)
    if (drops) await page.mouse.move(bar.x + 50, bar.y - 100)
    await page.mouse.up()
  }
  await talk(true)
  await talk(false)
  const voice = rows.last().getByRole('button', { name: /播放语音，\d秒/ })
  await voice.click()
  await expect(rows.last().getByRole('button', { name: /停止语音/ })).toBeVisible()
  await expect(voice).toBeVisible()
  await expect(rows).toHaveCount(21)
})
