/*
 * Plays the payment provider for shops that open an account, and keeps each shop's binding to its
 * application. An owner uploads the licence image, sends the application, binds it to the shop,
 * and asks for a status that the application's progress must bear out. That progress is moved by
 * the operator through payAccountDesk and by the signing page. Applications and bindings live in
 * the store, which these parts share; image ids live only in memory.
 */
import multipart from '@fastify/multipart'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { randomBytes } from 'node:crypto'
import { owner } from '../../../../src/common/session'
import { bindingStatus, type Progress } from '../../../../src/features/merchant/payment/stages'
import type { Desk } from '../../../area'
import { escaped, sendPage } from '../../../html'
import { type Input, inputOf, number, originOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'

const { unsignable, passed, submitted, toSign } = bindingStatus

/** What the provider wants to know of everybody, by its place in the application. */
const wanted = [
  'organization_type',
  'business_license_info.business_license_copy',
  'business_license_info.business_license_number',
  'business_license_info.merchant_name',
  'account_info.account_bank',
  'account_info.account_number',
  'contact_info.contact_name',
  'contact_info.mobile_phone',
  'merchant_shortname',
]

/**
 * Walks down the body one name at a time: account_info.account_bank reads account_info, then
 * account_bank in it. A missing part gives undefined instead of an error, and so becomes an empty
 * answer.
 */
const answerAt = (body: Input, place: string) =>
  place.split('.').reduce<unknown>((part, name) => (part as Input | undefined)?.[name], body)

/** The payment provider's side of opening an account, and the shop's record of it. */
export function payAccountRoutes(app: FastifyInstance, mall: Mall) {
  const { store, speaker, files } = mall
  // Only the ids of uploaded images are remembered, not their contents, and they last as long as
  // this registration of the routes.
  const images = new Set<string>()

  function ownShop(request: FastifyRequest) {
    const { userType, shop } = speaker(request)
    if (userType !== owner) throw new Refusal('无权限')
    return shop
  }
  // Looks within one shop, so two shops may use the same number without meeting.
  const applicationOf = (shop: number, no: unknown) =>
    store.payApplications.all().find(one => one.shop_id === shop && one.out_request_no === text(no))
  const bindingOf = (shop: number) => store.wxShops.all().find(({ shop_id }) => shop_id === shop)

  // A plugin of its own keeps the multipart parser to this route; the other routes go on with the
  // parsers they have.
  app.register(async part => {
    part.register(multipart, { limits: { files: 1, fileSize: 20 * 1024 * 1024 } })
    part.post('/payment_form/wechatImageUpload', async request => {
      ownShop(request)
      const file = await request.file().catch(() => undefined)
      // A request without a file, one over 20 MiB and an empty file all end in the same refusal.
      const content = await file?.toBuffer().catch(() => undefined)
      if (!content?.length) throw new Refusal('没有文件')
      const id = `media_${randomBytes(16).toString('hex')}`
      images.add(id)
      return { resp: id }
    })
  })

  async function settle(request: FastifyRequest) {
    const shop_id = ownShop(request)
    const body = inputOf(request)
    // Keeps the order of wanted, which the lines below rely on: answers[1] is the licence image
    // and answers[3] the merchant's name. Whoever reorders wanted must change both.
    const answers = wanted.map(place => text(answerAt(body, place)))
    // Whitespace is refused anywhere in an answer, not just at its ends.
    if (answers.some(answer => !answer || /\s/.test(answer))) throw new Refusal('参数错误')
    if (!images.has(answers[1])) throw new Refusal('图片不存在')
    const out_request_no = text(body.out_request_no)
    if (!out_request_no) throw new Refusal('缺少业务申请编号')

    const known = applicationOf(shop_id, out_request_no)
    // A cancelled number cannot be used again; the shop needs a new one.
    if (known && known.progress.applyment_state === 'CANCELED') throw new Refusal('业务申请编号已作废')
    const progress: Progress = { applyment_state: 'CHECKING' }
    const name = answers[3]
    // The same application again, as after a lost answer, is still one.
    if (known?.progress.applyment_state === 'REJECTED') {
      // Only a rejected application starts over, with its old progress replaced. In other states
      // the stored one stays as it is, and the new answers are not taken over.
      store.payApplications.update(known.ID, { progress, name })
    }
    const { ID } = known ?? store.payApplications.create({ shop_id, out_request_no, name, progress })
    return { resp: { applyment_id: ID } }
  }
  // Both paths lead to the same handler, so both kinds of applicant must give the same answers.
  app.post('/payment_form/wechatSecondaryMerchantsSettle', settle)
  app.post('/payment_form/wechatSecondaryMerchantsSettleForEnterprise', settle)

  app.post('/payment_form/wechatQueryApplicationStatus', async request => {
    const found = applicationOf(ownShop(request), inputOf(request).out_request_no)
    if (!found) throw new Refusal('申请单不存在')
    // The address is sent at each stage; the page behind it decides whether there is something to
    // sign.
    const sign_url = `${originOf(request)}/outside/signing/${found.ID}`
    return { resp: { ...found.progress, sign_url } }
  })

  app.get('/wx_shop/findWxShop', async request => {
    const rewxshop = bindingOf(ownShop(request))
    if (!rewxshop) throw new Refusal('记录不存在')
    return { rewxshop }
  })

  /** One record for each shop. The number under which a shop is paid is never wiped. */
  async function bind(request: FastifyRequest) {
    const shop_id = ownShop(request)
    const input = inputOf(request)
    const application = applicationOf(shop_id, input.task_apply_id)
    // Both the number and the ID must point to the same application of this shop.
    if (application?.ID !== number(input.wx_pay_apply_id)) throw new Refusal('申请单不存在')
    const before = bindingOf(shop_id)
    // Must come before the write, because the new binding carries an empty merchant_id and would
    // replace the number of a shop that has passed.
    if (before?.status === passed) throw new Refusal('您已经通过审核,无需再次提交')
    const binding = {
      wx_pay_apply_id: String(application.ID),
      task_apply_id: application.out_request_no,
      merchant_id: '',
      status: submitted,
    }
    // Whether a record is created or updated depends on what the shop has, not on which of the two
    // paths was called.
    if (before) store.wxShops.update(before.ID, binding)
    else store.wxShops.create({ shop_id, ...binding })
    return {}
  }
  app.get('/wx_shop/createWxShop', bind)
  app.get('/wx_shop/updateWxShop', bind)

  /** Which status the provider's answer allows. */
  function allowed({ applyment_state, sign_state }: Progress) {
    // The order matters: a signed application still says NEED_SIGN, so the signature is looked at
    // before the state. States not named here, such as AUDITING, leave the binding submitted.
    if (applyment_state === 'FINISH' || sign_state === 'SIGNED') return passed
    if (sign_state === 'NOT_SIGNABLE') return unsignable
    return applyment_state === 'NEED_SIGN' ? toSign : submitted
  }

  app.put('/wx_shop/updateStatus', async request => {
    const binding = bindingOf(ownShop(request))
    if (!binding) throw new Refusal('记录不存在')
    const input = inputOf(request)
    // This route does two jobs: with a status it moves the binding on, without one it records an
    // address of the letter.
    if (input.status !== undefined) {
      const application = applicationOf(binding.shop_id, binding.task_apply_id)
      const status = application && allowed(application.progress)
      // The client's status is compared, not trusted. Without an application the allowed status is
      // undefined, which no number equals.
      if (number(input.status) !== status) throw new Refusal('状态与微信支付不符')
      // Made from the shop's id, so passing again gives the same number: 301 becomes 00301, and
      // the whole is 1610000301.
      const merchant_id = status === passed ? `16100${String(binding.shop_id).padStart(5, '0')}` : ''
      store.wxShops.update(binding.ID, { status, merchant_id })
      return {}
    }
    // Each request brings one of the letter's two addresses.
    const name = 'encryption_address' in input ? 'encryption_address' : 'auth_address'
    const address = text(input[name])
    // The two addresses are checked in different places: encryption_address must be an id given by
    // the image upload, auth_address a file that the mall holds for this request.
    const isStored = name === 'encryption_address' ? images.has(address) : files.holds(request, address)
    if (binding.status !== passed || !isStored) throw new Refusal('授权函上传失败')
    // The address stored earlier is written back beside the new one, so the two requests can come
    // in either order.
    const { encryption_address = '', auth_address = '' } = binding
    store.wxShops.update(binding.ID, {
      is_authorization: 1,
      encryption_address,
      auth_address,
      [name]: address,
    })
    return {}
  })
}

/** Where the legal person signs, in WeChat, and the letter that follows. */
export function signingPage(app: FastifyInstance, { store }: Mall) {
  app.get('/authorisation.doc', async (_request, reply) =>
    reply
      .type('application/msword')
      .send(
        '<html><meta charset="utf-8"><h1>授权函</h1><p>本店授权橙屿商城办理支付账户相关事宜。</p></html>',
      ),
  )

  // An application in another state than NEED_SIGN counts as absent, so both signing routes ignore
  // it.
  const find = (request: FastifyRequest) => {
    const found = store.payApplications.find((request.params as Input).ID)
    return found?.progress.applyment_state === 'NEED_SIGN' ? found : undefined
  }
  app.get('/signing/:ID', async (request, reply) => {
    const found = find(request)
    // NEED_SIGN alone is not enough for the button: an unsignable application has that state too,
    // as NOT_SIGNABLE. The name was typed by the applicant, hence escaped.
    const question =
      found?.progress.sign_state === 'UNSIGNED'
        ? `<p>${escaped(found.name)}</p><form method="post"><button class="yes">确认签约</button></form>`
        : '<p>没有待签约的申请</p>'
    return sendPage(reply, '微信支付签约', question)
  })
  app.post('/signing/:ID', async (request, reply) => {
    const found = find(request)
    // Written straight into the stored row. Sending the form twice changes nothing more, and the
    // page shown is the same in each case.
    if (found?.progress.sign_state === 'UNSIGNED') found.progress.sign_state = 'SIGNED'
    return sendPage(reply, '微信支付签约', '<p>签约完成，请返回商城</p>')
  })
}

/**
 * Maps each extra choice of the operator to its label and to the progress it gives the
 * application.
 */
const decisions: Record<string, [text: string, progress: Progress]> = {
  audit: ['审核中', { applyment_state: 'AUDITING' }],
  verify: [
    '待账户验证',
    {
      applyment_state: 'ACCOUNT_NEED_VERIFY',
      account_validation: {
        account_name: '申请商户',
        pay_amount: '0.12',
        destination_account_number: '7559 0000 0000 1234',
        destination_account_name: '微信支付',
        destination_account_bank: '招商银行',
        city: '广东省 深圳市',
        remark: '入驻账户验证',
        deadline: '收到通知后 3 天内',
      },
    },
  ],
  unsignable: ['不可签约', { applyment_state: 'NEED_SIGN', sign_state: 'NOT_SIGNABLE' }],
  freeze: ['冻结', { applyment_state: 'FROZEN' }],
  cancel: ['作废', { applyment_state: 'CANCELED' }],
  finish: ['完成', { applyment_state: 'FINISH' }],
}

/** Here the operator answers for the payment provider as well. */
export const payAccountDesk = ({ store }: Mall): Desk => ({
  choices: Object.fromEntries(Object.entries(decisions).map(([choice, [name]]) => [choice, name])),
  // Leaves out what is over. A signed application keeps the state NEED_SIGN, so it needs the
  // second filter; a frozen one stays listed and can be decided again.
  waiting: () =>
    store.payApplications
      .all()
      .filter(({ progress }) => !['REJECTED', 'CANCELED', 'FINISH'].includes(progress.applyment_state))
      .filter(({ progress }) => progress.sign_state !== 'SIGNED')
      .map(({ ID, name, progress }) => ({
        ID,
        title: `${name}：支付账户`,
        facts: [progress.applyment_state],
      })),
  decide: (ID, isApproved, reason, choice) => {
    const answer: Progress = isApproved
      ? { applyment_state: 'NEED_SIGN', sign_state: 'UNSIGNED' }
      : { applyment_state: 'REJECTED', Audit_detail: [{ reject_reason: reason }] }
    // A choice from the table outweighs isApproved. The progress is copied because the signing
    // page writes into a row's progress, and the table's entries serve many applications.
    store.payApplications.update(ID, { progress: { ...(decisions[choice]?.[1] ?? answer) } })
  },
})
