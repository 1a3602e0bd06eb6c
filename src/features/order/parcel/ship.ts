import { beijing } from '@/common/dates'
import { filled } from '@/common/form/checks'
import { apiaxios } from '@/common/request'
import { toast } from '@/runtime/feedback'
import { wait } from '@/runtime/wait'
import { mayMove } from '../moves'
import type { Operation } from '../operate'
import { byCourier, deliverMethods, type OrderRecord } from '../records'
import { noticeKinds } from '../sendNotices'
import { shipper } from '../shipper'
import { chosenCourier } from './chosenCourier'
import { asksForOwner, courierRequest, parcelFault } from './couriers'

interface Shipment {
  deliver_method: number
  deliver_company: string
  deliver_express_numbers: string
  deliver_extra: string
}

/** By `deliver_method`, as WeChat calls them. */
const logisticsTypes: Record<number, number> = { 1: 4, 2: 1, 3: 3 }

/** The moment by the clocks of Beijing, as WeChat wants it. */
export const beijingTime = (now: number) => `${new Date(now + beijing).toISOString().slice(0, 19)}+08:00`

/** WeChat keeps the money of an order placed in the mini-program until it hears that the goods are sent. */
async function tellWeChat(order: OrderRecord) {
  const { deliver_method, deliver_company, deliver_express_numbers } = order
  const found = await apiaxios<{ list?: { app_id: string } }>({
    url: '/order/findOrderX',
    data: { ID: order.ID, is_x: true },
    hideToast: true,
  })
  const parcel = {
    express_company: deliver_company,
    tracking_no: deliver_express_numbers,
    ...(deliver_company === 'SF' && {
      contact: { receiver_contact: `${order.mobile.slice(0, 3)}****${order.mobile.slice(7)}` },
    }),
  }
  await apiaxios({
    url: '/payment_form/uploadShippingInfo',
    method: 'POST',
    data: JSON.stringify({
      app_id: found.ok ? found.data.list?.app_id : undefined,
      order_key: { order_number_type: 2, transaction_id: order.transactionID },
      logistics_type: logisticsTypes[deliver_method],
      delivery_mode: 1,
      shipping_list: [{ item_desc: order.GoodsName, ...(deliver_method === byCourier && parcel) }],
      upload_time: beijingTime(Date.now()),
      payer: { openid: order.wx_openid },
    }),
    refused: '请在微信小程序后台发货信息通知对当前订单进行发货处理',
    failed: '请在微信小程序后台发货信息通知对当前订单进行发货处理',
  })
}

/** From now on the courier's service tells the mall where the parcel is. */
async function subscribe(parcel: OrderRecord) {
  const [reply] = await Promise.all([
    apiaxios<{ Success?: boolean; msg?: string }>({
      url: '/logistics/kdnHandler',
      method: 'POST',
      data: JSON.stringify(courierRequest(parcel, 'subscribe')),
      refused: msg => `订阅失败(${msg})`,
      failed: '订阅出错',
      hideToast: true,
    }),
    // Leaves the user time to read that the goods are on their way.
    wait(1600),
  ])
  if (!reply.ok) toast(reply.msg)
  else toast(reply.data.Success ? '订阅成功' : `订阅失败(${reply.data.msg ?? ''})`)
}

/** The ways in which an order can leave the shop; no courier takes one that its buyer picks up. */
export const waysOut = (order?: OrderRecord) =>
  deliverMethods
    .map((text, value) => ({ value, text }))
    .filter(({ value }) => value && !(value === byCourier && order?.way === 1))

export const ship: Operation<Shipment> = {
  to: 'shipped',
  asks: {
    deliver_method: {
      value: 0,
      label: '发货方式',
      control: 'picker',
      check: method => (method ? undefined : '请选择发货方式'),
    },
    deliver_company: {
      value: '',
      label: '物流公司',
      placeholder: '请选择物流公司',
      check: filled('请选择快递'),
    },
    deliver_express_numbers: {
      value: '',
      label: '物流运单号',
      placeholder: '请输入物流运单号',
      maxlength: 225,
      autocapitalize: 'characters',
      check: filled('请填写快递单号'),
    },
    deliver_extra: {
      value: '',
      label: '货主编号',
      placeholder: '(菜鸟橙运)请输入货主编号',
      maxlength: 225,
      check: filled('菜鸟橙运必填货主编号'),
    },
  },
  hides: ({ deliver_method, deliver_company }) => {
    if (deliver_method !== byCourier) return ['deliver_company', 'deliver_express_numbers', 'deliver_extra']
    return deliver_company === asksForOwner ? [] : ['deliver_extra']
  },
  check: ({ order, side, input }) => {
    if (!mayMove(order, 'shipped', side)) return '当前订单状态不能发货'
    return input.deliver_method === byCourier ? parcelFault({ ...order, ...input }) : undefined
  },
  fields: ({ input }) => ({
    ...input,
    deliver_express_numbers: input.deliver_express_numbers.trim(),
    ...shipper(),
  }),
  word: { page: '发货' },
  notices: notice =>
    [noticeKinds.trade, noticeKinds.logistics].map(subType => ({ subType, payload: notice })),
  // The order is shipped already, so nothing waits for these requests.
  after: async ({ order }, sent) => {
    chosenCourier.forget()
    const shipped: OrderRecord = { ...order, ...sent }
    if (shipped.is_x) void tellWeChat(shipped)
    if (shipped.deliver_method === byCourier) void subscribe(shipped)
  },
}
