import { computed, reactive, shallowReactive, watch, watchEffect } from 'vue'
import type { Reply } from '@/common/request'
import { useRecord } from '@/common/useRecord'
import { onShow, useNow, usePage } from '@/runtime/page'
import { type Errand, errands, type Sight } from '../buttons'
import { getOrder } from '../findOrders'
import { findPickUpCode } from '../pickUp'
import { type OrderRecord, type OrderState, type Side, stateOf } from '../records'
import { findOrderId } from '../useOrder'
import { useShopNames } from '../useShopNames'
import { type Beside, type OrderView, sources } from './view'

/** What the page is called by what it was opened for. */
const modes: Record<Errand, string> = {
  progress: '售后详情',
  invoice: '发票审核',
  refund: '订单详情',
  dispatch: '派单',
}

const titles: Partial<Record<OrderState, string>> = {
  returnAsked: '退货详情',
  returning: '退货详情',
  returnRefused: '退货详情',
  exchangeAsked: '换货详情',
  exchanging: '换货详情',
  exchanged: '换货详情',
  exchangeRefused: '换货详情',
  refunding: '退款详情',
  refundAsked: '退款详情',
  refundRefused: '退款详情',
}

/** Who left the payment before its result was shown gets the code for picking the order up here. */
async function readOrder(id: string | number, side: Side, known?: OrderRecord) {
  const reply = await getOrder(id, side)
  if (side !== 'buyer' || !reply.ok || !reply.data) return reply
  const found = await findPickUpCode({ ...reply.data, code: reply.data.code || known?.code })
  if (!found.ok || !found.data) return reply
  // With its code an order begins to wait for its buyer.
  const latest = stateOf(reply.data) === 'toPickUp' ? reply : await getOrder(id, side)
  return latest.ok && latest.data ? { ...latest, data: { ...latest.data, code: found.data } } : latest
}

/** An order as one side sees it, with all that is known beside it. */
export function useOrderDetails(side: Side, id: string) {
  const page = usePage()
  const { type = '', invpid, out_trade_no } = page.query
  const mode = Object.hasOwn(modes, type) ? (type as Errand) : undefined
  const title = mode ? modes[mode] : page.route.title!

  const now = useNow()
  const shops = useShopNames()
  const record = useRecord(async (): Promise<Reply<OrderRecord | undefined>> => {
    // A payment names its order by the number.
    const found = out_trade_no ? await findOrderId(out_trade_no) : { ok: true as const, data: id }
    if (!found.ok) return found
    return found.data ? readOrder(found.data, side, record.value) : { ok: true, data: undefined }
  })
  const beside = shallowReactive<Beside>({})
  onShow(record.renew)

  async function learn(part: keyof Beside, order: OrderRecord) {
    const found = await sources[part](order, Number(invpid) || 0)
    // What could not be read again stays; a late answer to an earlier reading is dropped.
    if (found !== undefined && order === record.value) Object.assign(beside, { [part]: found })
  }
  watchEffect(() => {
    // An invoice is audited whatever becomes of its goods.
    const state = record.value && mode !== 'invoice' ? stateOf(record.value) : undefined
    page.title = (state && titles[state]) ?? title
  })
  watch(
    () => record.value,
    order => {
      if (!order) return
      shops.askFor([order])
      for (const part of Object.keys(sources) as (keyof Beside)[]) void learn(part, order)
    },
  )

  const view = computed<OrderView | undefined>(
    () => record.value && { order: record.value, side, now: now.value, ...beside },
  )
  const sight = computed<Sight | undefined>(() => {
    if (!record.value) return
    const seen = { order: record.value, invoice: beside.invoice ?? undefined }
    return { ...seen, side, place: 'details', mode: mode && errands[mode](seen) ? mode : undefined }
  })
  return reactive({
    list: computed(() => record.list),
    renew: record.renew,
    view,
    sight,
    shopName: computed(() => record.value && shops.nameOf(record.value)),
  })
}
