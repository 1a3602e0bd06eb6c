/*
 * Takes a shop through the steps that somebody else has a say in: the application, the payment
 * account and the roles of its staff. One page acts for the shop, another for the operator or the
 * owner, and both work on the same mall, so a decision made in one has to show in the other.
 * Screens are compared with the records in `mall.store`, because a message alone does not prove
 * what was kept. Each lost, delayed or refused request is arranged right before the click that it
 * is meant for; moved elsewhere, it would hit a different step.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { answer, delayAnswer, loseAnswer, loseRequest, refuse } from './network'
import { button, openOnTop, sessionRecord, toSay } from './phone'
import {
  addPicture,
  askForAccount,
  beginApplication,
  describeAccount,
  describeMember,
  fillPapers,
  introduce,
  judge,
  signForAccount,
  signInToShop,
} from './shopkeeping'

const alert = (page: Page) => page.getByRole('alert')
const applicant = 'yuanzi01'

test('somebody applies for a shop, is refused, mends the application and opens', async ({
  page,
  mall,
  asked,
  operator,
}) => {
  await page.goto('/#/pages/login/merchant')
  await page.getByRole('button', { name: /^个体工商户/ }).click()
  await expect(alert(page)).toHaveText('请阅读并同意协议')
  await beginApplication(page)
  // 果然鲜生 is the shop of `owner01`, so this name is bound to be refused. The refusal comes only
  // after the papers are complete, which is why the missing licence is reported first.
  await introduce(page, { name: '果然鲜生', account: applicant, mobile: '13912340001' })
  await button(page, '提交').click()
  await expect(page.getByText('请选择营业执照').first()).toBeVisible()
  await fillPapers(page)

  // What is wrong in the first step leads back there, and nothing is typed twice.
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('店铺名字已被使用')
  await page.getByLabel('店铺名称').fill('小院果园')
  await page.getByLabel('手机验证码').fill('000000')
  await button(page, '下一步').click()
  await loseRequest(page, '/uploads')
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('上传失败,请联系平台')
  // Photos go up before the account is made. If registration ran although an upload was lost, an
  // account without its papers would stay behind.
  expect(asked).not.toContain('/api/user/shopRegister')
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('验证码错误')
  // Another server names the code that it has sent, and leaves the check to the phone.
  await answer(page, '/findVerify_code', { reverify_code: { code: 123456 } })
  await button(page, '下一步').click()
  await button(page, '提交').click()
  // The phone compares the 123456 from the answer with the 000000 still in the field. The wording
  // differs from the mall's own 验证码错误 above, which shows that the phone itself has refused this
  // time.
  await expect(alert(page)).toHaveText('手机验证码输入错误')
  await page.getByLabel('手机验证码').fill('123456')
  await button(page, '下一步').click()

  await loseAnswer(page, '/updateShop', 2)
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('更新店铺信息失败')
  // The first tap got as far as the shop's update, so the account is there already. The second has
  // to finish it and must not stumble over a name or an account that is now taken by the
  // applicant.
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('提交成功')
  await expect(page).toHaveURL(/login\/login$/)
  // `asked` holds what reached the mall during all the attempts above. A total of three means that
  // photos which have arrived once are not sent again after a wrong code or a lost answer.
  expect(asked.filter(path => path === '/uploads')).toHaveLength(3)
  const shop = mall.store.shops.all().at(-1)!
  expect(shop).toMatchObject({ name: '小院果园', usernames: applicant, audit_status: 1, store_type: 2 })

  await judge(operator, '小院果园（个体工商户）', '不通过', '营业执照看不清')
  await signInToShop(page, applicant)
  await expect(page.getByRole('dialog')).toContainText('营业执照看不清')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await beginApplication(page)
  // After a refusal the account exists already: its name is shown but locked, and no password is
  // asked for. An editable name could turn the mended application into one for another account.
  await expect(page.getByLabel('店铺账号')).toHaveValue(applicant)
  await expect(page.getByLabel('店铺账号')).not.toBeEditable()
  await expect(page.getByLabel('登录密码')).toHaveCount(0)
  await page.getByLabel('店铺名称').fill('小院果园')
  await button(page, '下一步').click()
  await expect(page.getByLabel('上次审核拒绝原因')).toHaveValue('营业执照看不清')
  await fillPapers(page)
  await button(page, '提交').click()
  await expect(page).toHaveURL(/login\/login$/)
  // The session's note about the resubmission has to go once the application is sent, or it would
  // outlast the application that it belongs to.
  expect(await sessionRecord(page)).not.toHaveProperty('merchant_register_resubmit_temp')

  await judge(operator, '小院果园（个体工商户）', '通过')
  await signInToShop(page, applicant)
  await expect(page).toHaveURL(/home\/home$/)
  expect(await sessionRecord(page)).toMatchObject({ userType: 2, shopID: shop.ID })
})

test('who has registered and never finished goes on at the next sign-in, with no photo sent twice', async ({
  page,
  mall,
  asked,
}) => {
  // Puts an existing shop back to the state before any application. With an empty `reason` the
  // form must not show the field for the last refusal, which is checked below.
  mall.store.shops.update(303, { audit_status: 0, store_type: 0, reason: '' })
  await signInToShop(page, 'owner03')
  await expect(page.getByRole('dialog')).toContainText('还没有提交')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await beginApplication(page)
  // The shop's own name is not taken.
  await page.getByLabel('店铺名称').fill('旧时光杂货')
  await button(page, '下一步').click()
  await expect(page.getByLabel('上次审核拒绝原因')).toHaveCount(0)
  await fillPapers(page)

  await loseRequest(page, '/uploads')
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('上传失败,请联系平台')
  // Holds the answer back until `arrive` is called. The poll on the store then proves that the
  // mall has done its part while the page is still waiting.
  const arrive = await delayAnswer(page, '/updateShop')
  await button(page, '提交').click()
  await expect.poll(() => mall.store.shops.find(303)).toMatchObject({ audit_status: 1, store_type: 2 })
  // A lost request never reaches the mall and is not counted. If the second attempt sent again
  // what had arrived in the first, the count would go beyond three.
  expect(asked.filter(path => path === '/uploads')).toHaveLength(3)

  // Who reads something else meanwhile comes back to no form in which they are still the applicant.
  await openOnTop(page, '/pages/login/services/settled')
  arrive()
  await expect(alert(page)).toHaveText('提交成功')
  await expect(alert(page)).toHaveCount(0)
  await page.goBack()
  await expect(page).toHaveURL(/login\/login$/)
})

test('a shop opens its payment account: refused, mended, signed, and paid from then on', async ({
  page,
  signIn,
  mall,
  operator,
}) => {
  // A function, because the record is deleted here, made anew by the application and changed by
  // each decision. A value read once would go on showing the old state.
  const binding = () => mall.store.wxShops.all().find(({ shop_id }) => shop_id === 301)
  mall.store.wxShops.delete(binding()!.ID)
  await signIn('owner01')
  await page.goto('/#/pages/settled/settled')
  // The blank in the number is on purpose: the provider's complaint further down asks about it,
  // and the number is then mended to 62258800.
  await describeAccount(page, '6225 8800')
  // A photo that is still on its way belongs to the application.
  let goOn = () => {}
  // Image uploads wait for this promise, so the tap on 提交 falls while the photo is under way. Once
  // `goOn` has run the promise stays resolved, and later uploads pass the same route without
  // waiting.
  const held = new Promise<void>(resolve => (goOn = resolve))
  await page.route(/wechatImageUpload/, route => held.then(() => route.continue()))
  await addPicture(page, '超级管理员证件正面照片 请上传')
  await expect(page.getByText('上传中')).toBeVisible()
  await button(page, '提交').click()
  goOn()
  await toSay(page, '请在图片上传完成后提交')
  await button(page, '提交').click()
  await expect(page.getByRole('dialog')).toContainText('是否包含空格')
  await button(page, '确定').click()
  await page.getByLabel('银行账号').fill('62258800')
  // The provider has it, but the shop's own record is missing.
  await loseRequest(page, '/createWxShop', 2)
  await button(page, '提交').click()
  await expect(alert(page)).toContainText('微信申请单号同步失败')
  // The second tap has to add the missing record to the application that the provider has already.
  // `merchant_id` stays empty until the account is approved.
  await button(page, '提交').click()
  await expect(page.getByText('申请已提交')).toBeVisible()
  expect(binding()).toMatchObject({ status: 2, merchant_id: '', task_apply_id: 'chengyu_owner01' })

  // The number of a cancelled application is void for good, also when the next one is refused.
  await judge(operator, '支付账户', '作废')
  await page.reload()
  await askForAccount(page, '62258800')
  await expect(page.getByText('申请已提交')).toBeVisible()
  // Keeps the number of the second application. The refusal, the changed submissions and the
  // signing must all leave it as it is, which the last check of this test compares.
  const { task_apply_id } = binding()!

  await judge(operator, '支付账户', '不通过', '账号有误')
  // Leaving for another page and coming back has to bring the new state, here without a reload.
  await openOnTop(page, '/pages/user/setting/about')
  await page.goBack()
  await expect(page.getByText('已驳回,驳回原因账号有误').first()).toBeVisible()
  // The submission with 62258801 may have taken effect although the page hears nothing of it. When
  // 62258802 follows under the same number, the page can't tell which one counts, so it has to
  // warn instead of simply reporting success.
  await loseAnswer(page, '/wechatSecondaryMerchantsSettleForEnterprise', 2)
  await askForAccount(page, '62258801')
  await expect(page.getByRole('dialog')).toContainText('网络异常')
  await button(page, '确定').click()
  // The provider has the number of before, and changes nothing while it looks.
  await page.getByLabel('银行账号').fill('62258802')
  await button(page, '提交').click()
  await expect(page.getByRole('dialog')).toContainText('生效的可能是修改前的内容')
  await button(page, '确定').click()
  await expect(page.getByText('申请已提交，')).toBeVisible()

  await judge(operator, '支付账户', '通过')
  await page.reload()
  // Approval is not enough for the letter: its button stays disabled until the account has been
  // signed for, and works after that.
  await expect(button(page, '上传JPG格式的授权函')).toBeDisabled()
  await signForAccount(page, operator)

  // Half a letter is none.
  await page.reload()
  await expect(button(page, '上传JPG格式的授权函')).toBeEnabled()
  await refuse(page, '/updateStatus', '服务繁忙')
  await addPicture(page, '上传JPG格式的授权函')
  await expect(alert(page)).toHaveText('上传失败')
  await page.reload()
  await addPicture(page, '上传JPG格式的授权函')
  await expect(page.getByText('已上传')).toBeVisible()
  // The letter counts when both of its places are known, `encryption_address` with the media
  // number and `auth_address` with the uploaded file. `merchant_id`, empty before the approval,
  // now consists of digits.
  expect(binding()).toMatchObject({
    status: 1,
    merchant_id: expect.stringMatching(/^\d+$/),
    task_apply_id,
    is_authorization: 1,
    encryption_address: expect.stringContaining('media_'),
    auth_address: expect.stringContaining('/uploads/'),
  })
})

test('a new member of the staff may do what their roles allow, also when these change', async ({
  phoneOf,
  page,
}) => {
  const owner = await phoneOf('owner01')
  await describeMember(owner, 'xiaoxu', '小许')
  await button(owner, '添加店员').click()
  await expect(alert(owner)).toHaveText('请选择店员权限')
  await owner.getByLabel('订单管理').check()
  await button(owner, '添加店员').click()
  const row = owner.getByRole('listitem').filter({ hasText: '小许' })
  await expect(row).toContainText('权限：订单管理')

  await signInToShop(page, 'xiaoxu', true)
  await expect(page).toHaveURL(/home\/home$/)
  // A `goto` that changes nothing but the part after `#` stays in the loaded document. The reload
  // starts the app afresh, so that roles changed meanwhile can take effect.
  const open = async (entry: string) => {
    await page.goto('/#/pages/tabBar/user/user')
    await page.reload()
    await button(page, entry).click()
  }
  await open('会员管理')
  await expect(alert(page)).toHaveText('员工无权限')
  await open('订单管理')
  await expect(page).toHaveURL(/ordermanagement/)
  // Typing the address goes round the buttons of the user page, so the page itself has to refuse
  // as well.
  await page.goto('/#/pages/shop/staffmanagement/staffmanagement')
  await expect(page.getByRole('main').getByText('员工无权限')).toBeVisible()

  await row.getByRole('button', { name: '编辑' }).click()
  await owner.getByLabel('会员管理').check()
  await owner.getByLabel('密码', { exact: true }).fill('orange123')
  // What the owner withdraws after a lost answer is withdrawn.
  await loseAnswer(owner, '/updateShop_assistant', 2)
  // This save carries both roles and may have been done although its answer is lost. The next one
  // carries 会员管理 alone and has to replace the earlier roles, not add to them.
  await button(owner, '保存店员').click()
  await expect(alert(owner)).toHaveText('修改出错')
  await owner.getByLabel('订单管理').uncheck()
  await button(owner, '保存店员').click()
  await expect(row).toContainText('权限：会员管理')
  // The clerk has not signed in again, though the owner has changed the password too. The new
  // roles must reach the session that is already open.
  await open('订单管理')
  await expect(alert(page)).toHaveText('员工无权限')
  await open('会员管理')
  await expect(page).not.toHaveURL(/user\/user/)
})
