/*
 * Changes the accounts of a buyer and a shop owner through the profile page and compares three
 * things: what the page shows, what the request carried and what the store holds. Rows are
 * sometimes changed in the store while an editor is open, which shows whether a save sends current
 * data or the copy the page loaded. Waiting for a request is set up before the tap that sends it.
 * Buyer01 is row 5 in the store, and owner01 has shop 301.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { delayAnswer, loseRequest, nextRequest } from './network'
import { button, sessionRecord } from './phone'

/**
 * The tap comes as a function because it may run only after the listener for the chooser is in
 * place. The path of the picture is relative to the directory the tests are started from.
 */
async function pickPicture(page: Page, tap: () => Promise<void>) {
  const chooser = page.waitForEvent('filechooser')
  await tap()
  await (await chooser).setFiles('public/static/video/act.jpg')
}

const profile = '/#/pages/tabBar/user/userinfo'

test('a buyer changes name, number and password, and closes the account', async ({ page, signIn, mall }) => {
  await signIn('buyer01')
  await page.goto(profile)
  // A locator is looked up anew at each use, so this one serves every dialog in turn, as long as
  // one is open at a time.
  const editor = page.getByRole('dialog')

  await page.getByRole('button', { name: /^昵称/ }).click()
  // One character is refused and the editor stays open, so the next name can be typed over it.
  await editor.getByPlaceholder('请输入').fill('橙')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('alert')).toContainText('昵称只允许')
  await editor.getByPlaceholder('请输入').fill('橙子12_')
  // Changed on another phone meanwhile.
  const current = { ...mall.store.buyers.update(5, { email: 'new@mall.example' }) }
  const update = nextRequest(page, '/updateShopUserSpecificField')
  await editor.getByRole('button', { name: '确定' }).click()
  // The request carries the whole buyer, not just the nickname. The new email must be in it; a
  // page that sent the record it had loaded would overwrite the change from the other phone.
  expect((await update).postDataJSON()).toEqual({ ...current, nickname: '橙子12_', opt: 1 })
  await expect(page.getByRole('button', { name: '昵称 橙子12_' })).toBeVisible()

  // Accounts are looked up by kind and name: 1 goes with a buyer here, 2 with an owner further
  // down.
  const { mobile } = mall.people.byAccount(1, 'buyer01')!
  await page.getByRole('button', { name: /^手机号/ }).click()
  await editor.getByPlaceholder('请输入手机号').fill(mobile!)
  await editor.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByRole('alert')).toHaveText('不能和当前号码相同')
  await editor.getByPlaceholder('请输入手机号').fill('13911118888')
  await editor.getByRole('button', { name: '获取验证码' }).click()
  await expect(editor.getByText('【远帆网】')).toBeVisible()
  await editor.getByPlaceholder('请输入验证码').fill('123456')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '手机号 13911118888' })).toBeVisible()

  await button(page, '修改密码').click()
  await editor.getByPlaceholder('请输入旧密码').fill('orange123')
  await editor.getByPlaceholder('请输入新密码').fill('orange456')
  await editor.getByPlaceholder('请确认新密码').fill('orange456')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(editor).toHaveCount(0)

  await button(page, '头像').click()
  await pickPicture(page, () => editor.getByRole('button', { name: '确定' }).click())
  // The upload goes on after the file is chosen, so the store is asked repeatedly until the new
  // address is there. Reading it at once could return the old picture.
  await expect.poll(() => mall.store.buyers.find(5)!.avatar).toContain('/uploads/img/')
  const { avatar } = mall.store.buyers.find(5)!

  await button(page, '退出登录').click()
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login$/)
  // Signs in with the new number and the new password, so success proves that both were stored.
  // The same entries are refused after the account is closed, which rules out a mistyped password
  // as the reason.
  const enter = async () => {
    await page.getByPlaceholder('请输入账号/手机号').fill('13911118888')
    await page.getByPlaceholder('请输入密码').fill('orange456')
    await page.getByRole('checkbox', { name: '同意协议' }).check()
    await button(page, '登 录').click()
  }
  await enter()
  await expect(page).toHaveURL(/home\/home$/)
  await button(page, '我的').click()
  await expect(page.getByRole('heading', { name: '昵称:橙子12_' })).toBeVisible()
  await expect(button(page, '个人信息').locator('img')).toHaveAttribute('src', avatar!)

  await button(page, '个人信息').click()
  await button(page, '注销账号').click()
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await sessionRecord(page)).not.toHaveProperty('utoken')
  await enter()
  await expect(page.getByRole('alert')).toHaveText('该账号已注销，无法登录')
})

test('a change that is slow does not undo the one after it', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto(profile)
  // Waits until the profile is loaded. Otherwise the delay set below could catch the first reading
  // instead of the one that follows the change of gender.
  await expect(button(page, '残疾人创业扶持认证 未认证')).toBeVisible()
  const sent: object[] = []
  page.on('request', request => request.method() === 'PUT' && sent.push(request.postDataJSON()))
  await page.getByRole('button', { name: /^性别/ }).click()
  const arrive = await delayAnswer(page, '/findShopUser')
  await button(page, '男').click()
  await page.getByRole('button', { name: /^昵称/ }).click()
  await page.getByPlaceholder('请输入').fill('橙子')
  await button(page, '确定').click()
  arrive()
  await expect(button(page, '昵称 橙子')).toBeVisible()
  // The second change is sent while the reading after the first is still held back, and must
  // contain gender 1 all the same. Matching an array also checks its length, so there are exactly
  // two writes.
  expect(sent).toMatchObject([{ gender: 1 }, { gender: 1, nickname: '橙子' }])
})

test('a refused proof is filed again with one new picture; the others stay as they were', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('buyer01')
  await page.goto(profile)
  await button(page, '残疾人创业扶持认证 未认证').click()
  const form = page.getByRole('dialog', { name: '残疾人创业扶持认证' })
  const upload = form.getByRole('button', { name: '上传图片' })
  // A photo field that is filled has no upload button any more, so `first` is the next empty one.
  await pickPicture(page, () => upload.first().click())
  await button(page, '提交审核').click()
  await expect(page.getByRole('alert')).toHaveText('上传照片不能为空')
  await pickPicture(page, () => upload.first().click())
  await pickPicture(page, () => upload.first().click())
  await button(page, '提交审核').click()
  await expect(button(page, '残疾人创业扶持认证 待审核')).toBeVisible()
  // Copied, so that filing again can't alter the values compared at the end.
  const [filed] = mall.store.proofs.all().map(proof => ({ ...proof }))
  // The same file is uploaded three times but gets three addresses. That makes it possible to tell
  // below which of the pictures was replaced.
  expect(new Set([filed.id_card_front, filed.id_card_verso, filed.disabled_prove]).size).toBe(3)

  mall.store.proofs.update(filed.ID, { examine_status: 2, reason: '证明照片不清晰' })
  await page.reload()
  await button(page, '残疾人创业扶持认证 未通过').click()
  await expect(form.getByText('拒绝原因：证明照片不清晰')).toBeVisible()
  // The last of the three pictures is the proof itself, the one expected to differ at the end.
  await pickPicture(page, () => form.getByRole('button', { name: '更换图片' }).last().click())
  const update = nextRequest(page, '/updateVeteranOrDisabled')
  await button(page, '提交审核').click()
  await expect(button(page, '残疾人创业扶持认证 待审核')).toBeVisible()
  const again = mall.store.proofs.find(filed.ID)!
  // This update carries its fields in the address, where everything is text, hence the ID as a
  // string.
  const inAddress = Object.fromEntries(new URL((await update).url()).searchParams)
  expect(inAddress).toMatchObject({ ID: String(filed.ID), disabled_prove: again.disabled_prove })
  expect(again).toMatchObject({ id_card_front: filed.id_card_front, id_card_verso: filed.id_card_verso })
  expect(again.disabled_prove).not.toBe(filed.disabled_prove)
})

test('an owner renames the shop, opens it to suppliers and signs out', async ({ page, signIn, mall }) => {
  await signIn('owner01')
  await page.goto(profile)
  await page.getByRole('button', { name: /^店铺名称/ }).click()
  await page.getByRole('dialog').getByPlaceholder('请输入').fill('橙屿（杭州）')
  // The name of the person in charge changes after the editor was opened. The request must contain
  // it, together with the account fields added in `whole`.
  const current = { ...mall.store.shops.update(301, { responsible_person_name: '新店长' }) }
  const { phone } = mall.people.byAccount(2, 'owner01')!
  const update = nextRequest(page, '/updateShopSpecificUpd')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  const whole = { ...current, uid: 301, usernames: 'owner01', mobile: phone, phone }
  expect((await update).postDataJSON()).toEqual({ ...whole, name: '橙屿（杭州）', opt: 7 })
  await expect(page.getByRole('button', { name: '店铺名称 橙屿（杭州）' })).toBeVisible()
  expect(mall.store.shops.find(301)!.name).toBe('橙屿（杭州）')

  // Without earlier applications the shop can apply anew; the reload makes the page read that.
  mall.store.supplierShops.all().forEach(({ ID }) => mall.store.supplierShops.delete(ID))
  await page.reload()
  await button(page, '申请成为供应商').click()
  // How the application stands is asked for again by the next tap.
  await loseRequest(page, '/getShopApplySupplier')
  const lost = page.waitForEvent('requestfailed')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // The second tap must come after the loss, as it is the one that has to find out that the
  // application was stored.
  await lost
  await button(page, '申请成为供应商').click()
  await expect(page.getByRole('alert')).toHaveText('已经提交申请')
  await expect(button(page, '申请成为供应商 审核中')).toBeVisible()
  await button(page, '进件').click()
  await expect(page).toHaveURL(/settled\/settled$/)
  await page.goBack()

  await button(page, '退出登录').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await sessionRecord(page)).not.toHaveProperty('utoken')
})
