import { filled } from '@/common/form/checks'
import { apiaxios, type Reply } from '@/common/request'
import { role } from '@/common/roles'
import { remembered, signedIn, type UserRecord } from '@/common/session'
import { dialog, toast } from '@/runtime/feedback'
import { wait } from '@/runtime/wait'
import { findStanding, type Standing } from './money/standing'
import { fileRefund, prepareRefund } from './money/wechat'
import type { Doing, Operation } from './operate'
import { type OrderRecord, type OrderState, stateOf } from './records'
import { noticeKinds } from './sendNotices'
import { shipper } from './shipper'
import { orderAmounts, wasPaid } from './summary'

const { trade, logistics, service } = noticeKinds
const mayGoOn = '是否继续？'
const refundTakesTime = '退款到账与订单中退款状态的更新有一定的延迟。'

/** Typed texts go trimmed; the server keeps 254 characters. */
const short = (text: string) => (text.trim().length < 255 ? undefined : '文字长度不能超过255')
const noSpace = <T extends object>(input: T) =>
  Object.fromEntries(Object.entries(input).map(([name, text]) => [name, text.trim()]))

/** Sending goods of a chain back takes the buyer out of the chain; they hear of it first. */
export async function confirmChainQuit({ order }: { order: OrderRecord }, step = '退款') {
  if (!order.chain_id) return {}
  const reply = await apiaxios<{ reconfirm?: boolean }>({
    url: '/order/findChainOrderQuitQualification',
    data: { ID: order.ID },
    hideToast: true,
  })
  if (reply.ok && reply.data.reconfirm) {
    const message = `只要您申请${step}，不论是否审核通过都会导致您退链，您的链团队会归您的上级所有。是否确认继续操作？`
    const isSure = await dialog({ title: '注意', message, confirmText: '确认' })
    return isSure ? { reConfirmQuitChain: true } : undefined
  }
  toast(reply.ok ? '没有退链资格，继续执行退款' : '查询退链资格出错，继续执行退款')
  await wait(500)
  return {}
}

export interface Audit {
  audit_status: number
  reason: string
}
export const refused = 2

const aboutMoney = {
  agree: '审核通过',
  refuse: '审核拒绝通过',
  reason: '拒绝原因',
  placeholder: '非必填,请输入审核拒绝通过原因',
}
const aboutGoods = {
  agree: '通过',
  refuse: '未通过',
  reason: '未通过审核原因',
  placeholder: '请输入未通过审核原因',
}

/** How a seller answers what a buyer has asked for. */
export function opinion(title: string, words = aboutMoney): Operation<Audit> {
  return {
    title,
    submit: `${title}提交`,
    asks: {
      audit_status: {
        value: 0,
        control: 'choice',
        label: '审核意见',
        options: [
          { value: 1, text: words.agree },
          { value: refused, text: words.refuse },
        ],
        check: choice => (choice ? undefined : '请选择审核意见'),
      },
      reason: {
        value: '',
        control: 'area',
        label: words.reason,
        placeholder: words.placeholder,
        maxlength: 255,
      },
    },
    hides: ({ audit_status }) => (audit_status === refused ? [] : ['reason']),
    question: mayGoOn,
  }
}

function audit(form: Operation<Audit>, to: OrderState, refusal: OrderState) {
  const operation: Operation<Audit> = {
    ...form,
    to,
    refusal: { to: refusal, when: ({ audit_status }) => audit_status === refused },
    fields: ({ input }) =>
      input.audit_status === refused ? { return_change_fail_reason: input.reason.trim() } : {},
  }
  return operation
}

/** The order is in the state "refunding" now; the seller is told when the refund itself could not be requested. */
async function payBack(order: OrderRecord, reason: string | undefined) {
  const fault = await fileRefund(order, reason)
  if (fault) await dialog({ title: '提示', message: `${fault}。请在订单详情中重新申请退款。`, alert: true })
}

const paidBack = (order: OrderRecord) => ({ refund_amount: orderAmounts(order).due })

const isPaid = '订单已支付，不能取消'

/** Why orders that stand so are not cancelled: no money that has come or may come is lost sight of. */
export function cancelFault(orders: OrderRecord[], found: Reply<Standing>) {
  if (!found.ok) return `${found.msg}，订单没有取消`
  const { paid, rest } = found.data
  if (orders.some(({ ID }) => paid.includes(ID))) return isPaid
  if (rest === 'paying') return '订单正在支付，没有取消'
  if (rest === 'unknown') return '暂时无法确认支付结果，订单没有取消'
}

export const cancel: Operation = {
  to: 'cancelled',
  check: ({ order }) => (wasPaid(order) ? isPaid : undefined),
  // The provider has the money a moment before the mall knows.
  async before({ order }) {
    const found = await findStanding([order])
    const fault = cancelFault([order], found)
    if (!fault) return found
    toast(fault)
    return { ok: false, why: found.ok ? 'refused' : found.why, msg: fault }
  },
  question: '确认取消订单吗？',
  word: { list: '取消订单' },
  notices: (notice, { side }) => [
    { subType: trade, payload: { ...notice, message: side === 'buyer' ? '买家取消订单' : '商家取消订单' } },
  ],
}

export const receive: Operation = {
  to: 'received',
  question: '确认收货吗？',
  check: ({ order, place }) =>
    order.is_x && place === 'details' ? '小程序订单请在小程序中确认收货' : undefined,
  notices: notice => [trade, logistics].map(subType => ({ subType, payload: notice })),
}

/** Who confirms a service. The shop's list repeats the order's own dispatch; the details name who is signed in. */
function confirmer({ order, side, place }: Doing<object>) {
  if (side === 'buyer') return { userID: order.userID }
  const { dispatch_id, dispatch_status } = order
  return place === 'list' ? { dispatch_id, dispatch_status } : { dispatch_id: signedIn()!.uid }
}

/** A service is done when the buyer has said so, and then who served. */
export const confirmService: Operation = {
  url: '/order/updateOrderConfirmationStatus',
  role: role.area,
  question: '该订单属于区域服务。确认该服务是否为完成？',
  check: ({ order }) => (stateOf(order) === 'shipped' ? undefined : '当前订单状态不能进行该操作'),
  word: { list: '确认服务', details: '确认服务', delivery: '确认服务' },
  fields: doing => ({ order_confirmation_status: doing.side === 'buyer' ? 1 : 2, ...confirmer(doing) }),
  notices: (notice, _doing, sent) => [{ subType: service, payload: { ...notice, ...sent } }],
  stays: true,
}

export const askRefund: Operation<{ refundDesc: string }> = {
  to: 'refundAsked',
  title: '退款原因',
  asks: {
    refundDesc: {
      value: '',
      placeholder: '必填,请输入退款原因',
      check: text => filled('请输入退款原因')(text) ?? short(text),
    },
  },
  hint: `注意：退款需要向商家申请。商家审核通过后进入退款流程。${refundTakesTime}`,
  word: { list: '申请退款' },
  prepare: doing => confirmChainQuit(doing),
  fields: ({ input }) => noSpace(input),
  stays: true,
}

export const auditReturn = audit(opinion('退货审核', aboutGoods), 'returning', 'returnRefused')
export const auditExchange = audit(opinion('换货审核', aboutGoods), 'exchanging', 'exchangeRefused')

export const auditRefund: Operation<Audit> = {
  ...audit(opinion('退款审核'), 'refunding', 'refundRefused'),
  about: ({ refundDesc }) => `退款原因：${refundDesc ?? ''}`,
  // Without a reason the order would be granted a refund that `fileRefund` can never send.
  check: ({ order, input }) =>
    input.audit_status === refused || order.refundDesc ? undefined : '退款原因不能为空',
  question: ({ input }) => (input.audit_status === refused ? mayGoOn : refundTakesTime + mayGoOn),
  fields: ({ order, input }) =>
    input.audit_status === refused
      ? { return_change_fail_reason: input.reason.trim() }
      : { refundDesc: order.refundDesc, ...paidBack(order) },
  notices: (notice, { order }) => [
    { subType: trade, payload: { ...notice, beforeOrderStatus: order.status } },
  ],
  prepare: async doing => (doing.input.audit_status === refused ? {} : prepareRefund(doing)),
  after: async ({ order, input }) => {
    if (input.audit_status !== refused) await payBack(order, order.refundDesc)
  },
}

/** The buyer tells by which parcel the goods come back. */
export const sendBack: Operation<{ return_change_numbers: string }> = {
  to: 'returning',
  title: '填写退货快递单号',
  submit: '更新退货信息',
  asks: {
    return_change_numbers: {
      value: '',
      placeholder: '请输入退货快递单号',
      check: text => filled('请填写退货快递单号')(text) ?? short(text),
    },
  },
  question:
    '退货时如果不需要退货快递单号就不需要填写和提交。若填写则提交后不可更改。此次更新不会更改订单状态。是否继续？',
  fields: ({ input }) => noSpace(input),
}

/** Goods have come back, and the buyer's money goes back too. */
export const takeBack: Operation = {
  to: 'refunding',
  question: `若查询到订单相关支付记录，则确认收到退货商品后进入退款流程。${refundTakesTime}${mayGoOn}`,
  check: ({ order }: Doing<object>) => (order.return_change_reason ? undefined : '没有退货原因'),
  fields: ({ order }) => ({ refundDesc: order.return_change_reason, ...paidBack(order) }),
  notices: (notice, { order }) => {
    const payload = { ...notice, message: '商家已收到退货', beforeOrderStatus: order.status }
    return [trade, logistics].map(subType => ({ subType, payload }))
  },
  prepare: prepareRefund,
  after: ({ order }) => payBack(order, order.return_change_reason),
}

/** By the order's id: the code that was right, and whether it is known to be used up while the order is not ended yet. */
const triedCodes = () => remembered('triedCodes', () => new Map<number, { code: string; isUsed: boolean }>())

/** The buyer shows a code and takes the goods along. */
export const handOver: Operation<{ code: string }> = {
  to: 'done',
  role: 'any',
  title: '货件自提出库',
  submit: '出库',
  asks: {
    code: {
      value: '',
      label: '取货码',
      placeholder: '请输入六位取货码',
      autocapitalize: 'off',
      maxlength: 6,
      check: filled('请输入六位取货码'),
    },
  },
  word: { list: '出库' },
  check({ order, input }) {
    const code = input.code.trim()
    const isRight = (order.code && String(order.code) === code) || triedCodes().get(order.ID)?.code === code
    return order.is_code_hidden || isRight ? undefined : '取货码不符,请重新输入'
  },
  // The code is checked and used up first, so that nobody can end the order without it.
  async before({ order, input }) {
    const code = input.code.trim()
    const tried = triedCodes().get(order.ID)
    if (tried?.isUsed && tried.code === code) return { ok: true, data: {} }
    // Somebody else has handed the goods over: they don't go out twice.
    if (stateOf(order) === 'done') {
      const msg = '该订单已出库'
      toast(msg)
      return { ok: false, why: 'refused', msg }
    }
    const reply = await apiaxios({
      url: '/order/deleteOrderCode',
      method: 'DELETE',
      data: { id: order.ID, code },
      refused: msg => msg || '出库失败',
    })
    if (reply.ok || reply.why === 'failed') triedCodes().set(order.ID, { code, isUsed: reply.ok })
    return reply
  },
  notices: () => [],
}

/** Sends somebody of the shop to do a service, which counts as shipping. */
export const dispatch: Operation<{ chosen?: UserRecord }> = {
  to: 'shipped',
  url: '/order/updateDispatchOrderStatus',
  check: ({ input }) => (input.chosen ? undefined : '没有选择分配员工'),
  question: mayGoOn,
  fields: ({ input }) => ({
    ...shipper(),
    deliver_method: 1,
    dispatch_id: input.chosen?.ID ?? 0,
    dispatch_status: 1,
    order_confirmation_status: 0,
  }),
  notices: (notice, { input: { chosen } }, sent) => {
    const payload = { ...notice, ...sent }
    return [
      { subType: trade, payload },
      {
        subType: service,
        payload: {
          ...payload,
          dispatch_receiver_id: chosen!.ID,
          dispatch_receiver_name: chosen!.real_name,
          dispatch_receiver_sex: chosen!.sex,
          dispatch_receiver_phone_number: chosen!.mobile,
          dispatch_receiver_reason: chosen!.remark,
        },
      },
    ]
  },
  after: ({ order, input: { chosen } }) =>
    apiaxios({
      url: '/regional_service_process/createRegionalServiceProcess',
      method: 'POST',
      data: JSON.stringify({
        order_id: order.ID,
        receiver_id: chosen!.ID,
        name: chosen!.real_name,
        sex: chosen!.sex,
        phone_number: chosen!.mobile,
        reason: chosen!.remark,
      }),
      refused: '添加过程失败',
      failed: '更新出错',
    }),
  stays: true,
}
