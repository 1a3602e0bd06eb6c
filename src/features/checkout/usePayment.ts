import { computed, reactive, ref, shallowRef } from 'vue'
import { useOnce } from '@/common/useOnce'
import { useRecord } from '@/common/useRecord'
import { apiaxios } from '@/common/request'
import { buyer, getStorage, removeStorage, setStorage, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { findOrders, orderIds } from '@/features/order/findOrders'
import { operate } from '@/features/order/operate'
import { cancel } from '@/features/order/operations'
import { type OrderRecord, orderStatus, type PaymentRecord } from '@/features/order/records'
import { wasPaid } from '@/features/order/summary'
import { openApplication } from '@/runtime/device'
import { dialog, toast } from '@/runtime/feedback'
import { onShow, redirect, useClosePage, usePage, useTimers } from '@/runtime/page'
import { topPage } from '@/runtime/stack'
import { paymentsOf, sumOf, unpayable } from './payments'
import { askProvider, findEnd, findParties, markOf, preparePayment } from './provider'
import { useDelivery } from './useDelivery'

/**
 * Where the payer stands: before a payment, in the payment application, while its end is asked for, when that can't
 * be known for now, or after one that took no money.
 */
export type Stage = 'open' | 'paying' | 'asking' | 'unknown' | 'ended'

/** The provider does not open the same payment in quick succession. */
const pauseBetween = 10_000

/** Leads orders to their payment, shop by shop. What is paid is known from the server alone. */
export function usePayment(orderid: string) {
  const page = usePage()
  const closePage = useClosePage()
  const { every } = useTimers()
  const { isBusy, once } = useOnce()
  const { once: onceLooking } = useOnce()
  const delivery = useDelivery()

  const stored = useRecord(() => findOrders(orderIds(orderid)))
  const orders = computed(() => stored.value ?? [])
  /** Orders that the provider calls paid: the mall may note it later. */
  const settled = ref<number[]>([])
  const payments = computed(() => paymentsOf(orders.value, settled.value))
  const current = computed(() => payments.value.find(({ open }) => open.length))
  const open = computed(() => payments.value.flatMap(payment => payment.open))

  const stage = ref<Stage>('open')
  /** The last payment, when it took no money. */
  const failure = shallowRef<PaymentRecord>()
  /** Where the payer decides. */
  const address = ref('')
  let openedAt = 0
  let isBegun = false

  /** The number of a payment that was opened for these orders, also before this page was loaded again. */
  function begun() {
    const number = getStorage('prepare_payment_order')?.out_trade_no
    const isOpened = ({ order_id, pay_status, status }: OrderRecord) =>
      order_id === number || (status === orderStatus.unpaid && pay_status === '6')
    return orders.value.find(isOpened)?.order_id
  }

  /** Nothing is left to pay. */
  function leave() {
    const isPaid = orders.value.some(order => wasPaid(order) || settled.value.includes(order.ID))
    const isPaidHere = isPaid && (isBegun || begun())
    removeStorage('prepare_payment_order')
    if (topPage() !== page) return
    if (isPaidHere) redirect('/pages/pay/success/success', { amount: sumOf(orders.value).due, orderid })
    else if (orders.value.length > 1) redirect('/pages/user/order_list/order_list')
    else redirect('/pages/shop/order/orderdetails', { orderid: orders.value[0].ID })
  }

  async function read() {
    await stored.renew()
    if (!orders.value.length) return
    if (!current.value) return leave()
    const number = begun()
    if (number) await ask(number)
    else if (stage.value !== 'ended') stage.value = 'open'
  }
  /** Reads how things stand, and goes on from there. */
  const look = () => onceLooking(read)

  async function ask(number: string) {
    isBegun = true
    stage.value = 'asking'
    const last = getStorage('prepare_payment_order')
    const prepared = last?.out_trade_no === number ? last : undefined
    const found = await findEnd(number, prepared?.before)
    if (!found.ok) {
      stage.value = 'unknown'
      return
    }
    const { payment } = found
    if (payment?.trade_state === 'USERPAYING') {
      stage.value = 'paying'
      return
    }
    removeStorage('prepare_payment_order')
    if (payment?.trade_state === 'SUCCESS') return settle(number, payment, prepared?.orders)
    failure.value = payment?.trade_state === 'NOTPAY' ? undefined : payment
    stage.value = failure.value ? 'ended' : 'open'
    if (payment) openedAt = 0
    else toast('暂未找到支付结果或取消支付')
  }

  /** Not every provider sends back which orders were paid together: `opened` are those that were, as far as known. */
  function settle(number: string, { attach }: PaymentRecord, opened: number[] = []) {
    const named = orders.value.filter(({ order_id }) => order_id === number)
    return leadOn([...named.map(({ ID }) => ID), ...(attach ? orderIds(attach) : opened)])
  }

  /** These orders are paid; others may wait for their own payment. */
  async function leadOn(paid: number[]) {
    isBegun = true
    openedAt = 0
    settled.value = [...settled.value, ...paid]
    setStorage({ settled_orders: settled.value })
    failure.value = undefined
    stage.value = 'open'
    await stored.renew()
    if (current.value) toast('支付成功，请继续支付下一笔')
    else leave()
  }

  const lacksAddress = () => open.value.some(order => !order.document_url && !delivery.addressOf(order)?.ID)

  /** Why this user can't pay now. */
  function obstacle() {
    if (signedIn()?.userType !== buyer) return '当前用户类型不能支付'
    if (open.value.some(({ is_x }) => is_x)) return '该订单仅可在橙屿小程序进行支付'
    if (lacksAddress()) return '请选择收货地址'
    // A clock that was put right may stand before it.
    if (Math.abs(Date.now() - openedAt) < pauseBetween) return '点击过于频繁(按钮点击间隔为十秒)'
    return current.value?.open.map(({ pay_status }) => unpayable[pay_status]).find(Boolean)
  }

  /** What costs nothing is settled without the provider. */
  async function settleFree(ids: number[]) {
    isBegun = true
    const url = `/payment_notify/callbackForNoWeChat?ID=${ids.join(',')}`
    const reply = await apiaxios({ url, method: 'POST' })
    if (reply.ok) await leadOn(ids)
    else await look()
  }

  async function pay() {
    const payment = current.value!
    const { shop, open: own, due } = payment
    const [first] = own
    const ids = own.map(({ ID }) => ID)
    // Asked for at once, and needed last.
    const parties = findParties(shop)
    // Saving the delivery writes the state "unpaid", so it waits until the orders are known to be unpaid still:
    // a payment that was left may have arrived since, or an order may have been paid or cancelled elsewhere.
    const [before, latest] = await Promise.all([askProvider(first.order_id), findOrders(ids)])
    if (!before.ok) return
    if (before.payment?.trade_state === 'SUCCESS') return settle(first.order_id, before.payment, ids)
    if (!latest.ok || topPage() !== page) return
    if (latest.data.some(({ status, pay_status }) => status !== orderStatus.unpaid || unpayable[pay_status]))
      return look()
    // The chosen address has turned out to be deleted since the tap, and the buyer has read so.
    if (lacksAddress()) return

    const fault = await delivery.save(own)
    if (!fault && !due) return settleFree(ids)

    const prepared = fault ? { fault } : await preparePayment(payment, await parties)
    if ('fault' in prepared) {
      toast(prepared.fault, { duration: 2500 })
      return look()
    }
    if (topPage() !== page) return
    setStorage({
      prepare_payment_order: {
        out_trade_no: first.order_id,
        timestamp: Date.now(),
        orders: ids,
        before: before.payment && markOf(before.payment),
      },
    })
    isBegun = true
    openedAt = Date.now()
    address.value = prepared.address
    stage.value = 'paying'
    visit()
  }

  /** Shows the payment application; where the browser doesn't let it open by itself, a tap does. */
  function visit() {
    const isClosed = openApplication(address.value)
    if (!isClosed) return
    const stop = every(300, () => {
      if (!isClosed()) return
      stop()
      look()
    })
  }

  function doDeposit() {
    if (!requireSignIn()) return
    const why = obstacle()
    if (why) toast(why, { duration: 2000 })
    else once(pay)
  }

  async function cancelAll() {
    // A payment may have arrived since its end was asked for.
    for (const { open: own } of payments.value.filter(({ due }) => due)) {
      const [{ order_id }] = own
      const found = await askProvider(order_id)
      if (!found.ok) return
      const { payment } = found
      if (payment?.trade_state === 'USERPAYING') return void (stage.value = 'paying')
      const ids = own.map(({ ID }) => ID)
      if (payment?.trade_state === 'SUCCESS') return settle(order_id, payment, ids)
    }

    const operation = { ...cancel, question: undefined, before: undefined }
    const done = await Promise.all(open.value.map(order => operate(operation, order, {}, 'list', look)))
    if (done.every(Boolean)) await closePage(1000)
  }

  /** Cancels all of the page's unpaid orders, once the buyer has confirmed. */
  async function cancelorder() {
    if (!requireSignIn()) return
    if (await dialog({ title: '提示', message: '确认取消订单' })) await once(cancelAll)
  }

  onShow(look)

  return reactive({
    ...delivery,
    list: stored.list,
    payments,
    current,
    open,
    stage,
    failure,
    isBusy,
    address,
    look,
    visit,
    doDeposit,
    cancelorder,
  })
}
