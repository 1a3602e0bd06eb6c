import { computed, reactive, ref, shallowRef } from 'vue'
import { useOnce } from '@/common/useOnce'
import { useRecord } from '@/common/useRecord'
import { apiaxios } from '@/common/request'
import { buyer, getStorage, removeStorage, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { findOrders, orderIds } from '@/features/order/findOrders'
import {
  findStanding,
  forgetOpened,
  isAwaited,
  isUnderWay,
  noteOpened,
  notePaid,
  paidOrders,
  type Standing,
} from '@/features/order/money/standing'
import { operate } from '@/features/order/operate'
import { cancel, cancelFault } from '@/features/order/operations'
import { type OrderRecord, orderStatus, type PaymentRecord } from '@/features/order/records'
import { wasPaid } from '@/features/order/summary'
import { openApplication } from '@/runtime/device'
import { dialog, hideLoading, showLoading, toast } from '@/runtime/feedback'
import { onPullDownRefresh, onShow, redirect, useClosePage, usePage, useTimers } from '@/runtime/page'
import { topPage } from '@/runtime/stack'
import { paymentsOf, sumOf, unpayable } from './payments'
import { findParties, preparePayment } from './provider'
import { useDelivery } from './useDelivery'

/**
 * Where the payer stands: before a payment, in the payment application, while its end is asked for, when that can't
 * be known for now, or after one that took no money.
 */
export type Stage = 'open' | 'paying' | 'asking' | 'unknown' | 'ended'

const isUnpaid = ({ status }: OrderRecord) => status === orderStatus.unpaid
const idsOf = (orders: OrderRecord[] = []) => orders.map(({ ID }) => ID)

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
  /** Orders that are known to be paid: the mall may note it later. */
  const settled = ref(paidOrders())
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

  /** Nothing is left to pay. */
  function leave() {
    const isPaidHere =
      orders.value.some(order => isUnpaid(order) && settled.value.includes(order.ID)) ||
      (orders.value.some(wasPaid) && (isBegun || isAwaited(orders.value)))
    forgetOpened(orders.value)
    removeStorage('prepare_payment_order')
    if (topPage() !== page) return
    if (isPaidHere) redirect('/pages/pay/success/success', { amount: sumOf(orders.value).due, orderid })
    else if (orders.value.length > 1) redirect('/pages/user/order_list/order_list')
    else redirect('/pages/shop/order/orderdetails', { orderid: orders.value[0].ID })
  }

  async function read() {
    await stored.renew()
    if (!orders.value.length) return
    settled.value = paidOrders()
    if (!current.value) return leave()
    const mayBePaying = isAwaited(open.value) || open.value.some(({ pay_status }) => pay_status === '6')
    const arrived = orders.value.filter(wasPaid)
    if (!mayBePaying && isAwaited(arrived)) {
      forgetOpened(arrived)
      stage.value = 'open'
      return goOn()
    }
    if (mayBePaying || !['open', 'ended'].includes(stage.value)) await askForEnd()
  }
  /** Reads how things stand, and goes on from there. */
  const look = () => onceLooking(read)

  /** What has become of a payment that the payer comes back from. */
  async function askForEnd() {
    isBegun = true
    stage.value = 'asking'
    const found = await findStanding(orders.value.filter(isUnpaid))
    const fault = found.ok ? found.data.refusal : found.msg
    if (fault) toast(fault)
    if (!found.ok) return void (stage.value = 'unknown')
    if (!(await follow(found.data))) return
    const last = found.data.records.get(current.value!.open[0].order_id)
    failure.value = last?.trade_state === 'NOTPAY' ? undefined : last
    stage.value = failure.value ? 'ended' : 'open'
    if (last) openedAt = 0
    else toast('暂未找到支付结果或取消支付')
  }

  /** Goes on from how the orders stand, and answers whether all that were open are so still. */
  async function follow({ paid, rest, records }: Standing) {
    const isPaid = open.value.some(({ ID }) => paid.includes(ID))
    if (!isPaid && rest === 'open') return true
    isBegun = true
    stage.value = rest
    // What is being paid elsewhere is not paid here too.
    const number = getStorage('prepare_payment_order')?.out_trade_no
    const isOther = [...records].some(([under, record]) => isUnderWay(record) && under !== number)
    if (isOther) address.value = ''
    if (isPaid) {
      await stored.renew()
      goOn()
    }
    return false
  }

  /** Some orders are paid; others may wait for their own payment. */
  function goOn() {
    isBegun = true
    removeStorage('prepare_payment_order')
    openedAt = 0
    address.value = ''
    failure.value = undefined
    settled.value = paidOrders()
    if (!current.value) leave()
    else if (stage.value === 'open') toast('支付成功，请继续支付下一笔')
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

  const busily = (work: () => Promise<unknown>) =>
    once(() => {
      showLoading()
      return work().finally(hideLoading)
    })

  /** What costs nothing is settled without the provider. */
  async function settleFree(ids: number[]) {
    isBegun = true
    const url = `/payment_notify/callbackForNoWeChat?ID=${ids.join(',')}`
    const reply = await apiaxios({ url, method: 'POST' })
    if (!reply.ok) return look()
    notePaid(ids)
    await stored.renew()
    goOn()
  }

  async function pay() {
    const payment = current.value!
    const { shop, orders: together, open: own, due } = payment
    const ids = idsOf(own)
    const receivers = delivery.receiversOf(own)
    // Asked for at once, and needed last.
    const parties = findParties(shop)
    // Saving the delivery writes the state "unpaid", so it waits until the orders are known to be unpaid still:
    // a payment that was left may have arrived since, or an order may have been paid or cancelled elsewhere.
    const [found, latest, isAddressKnown] = await Promise.all([
      findStanding(together.filter(isUnpaid)),
      findOrders(ids),
      delivery.settleAddress(),
    ])
    if (!found.ok) return toast(found.msg)
    if (!(await follow(found.data)) || !latest.ok || topPage() !== page) return
    if (latest.data.some(order => !isUnpaid(order) || unpayable[order.pay_status])) return look()
    // The addresses can't be read now, or the chosen one has turned out to be deleted: the buyer has read so.
    if (!isAddressKnown || lacksAddress()) return
    if (delivery.receiversOf(own) !== receivers) return toast('收货地址已变化，请重新确认')

    const fault = await delivery.save(own)
    if (!fault && !due) return settleFree(ids)

    const ready = fault ? { fault } : await preparePayment(payment, await parties)
    if ('fault' in ready) {
      toast(ready.fault, { duration: 2500 })
      return look()
    }
    if (topPage() !== page) return
    const number = own[0].order_id
    // Where the provider doesn't tell now, it has told of the last one before.
    const last = found.data.records.get(number) ?? failure.value
    noteOpened({ out_trade_no: number, orders: ids, total: due }, last)
    isBegun = true
    openedAt = Date.now()
    address.value = ready.address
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
    else busily(pay)
  }

  async function cancelAll() {
    // A payment may have arrived since its end was asked for.
    const found = await findStanding(orders.value.filter(isUnpaid))
    const fault = cancelFault(open.value, found)
    if (found.ok) await follow(found.data)
    if (fault) return toast(fault)

    const operation = { ...cancel, question: undefined, before: undefined }
    const done = await Promise.all(open.value.map(order => operate(operation, order, {}, 'list', look)))
    if (done.every(Boolean)) await closePage(1000)
  }

  /** Cancels all of the page's unpaid orders, once the buyer has confirmed. */
  async function cancelorder() {
    if (!requireSignIn()) return
    if (await dialog({ title: '提示', message: '确认取消订单' })) await busily(cancelAll)
  }

  onShow(look)
  // Who asks again for orders that could not be read goes on from there too.
  onPullDownRefresh(look)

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
