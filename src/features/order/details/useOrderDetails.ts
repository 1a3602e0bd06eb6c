import { computed, reactive, shallowReactive, watch } from 'vue'
import { useRecord } from '@/common/useRecord'
import { onShow, useNow, usePage } from '@/runtime/page'
import type { Sight } from '../buttons'
import { getOrder } from '../findOrders'
import { findPickUpCode } from '../pickUp'
import { type OrderState, type Side, stateOf } from '../records'
import { findOrderId } from '../useOrder'
import { useShopNames } from '../useShopNames'
import { type Beside, type OrderView, sources } from './view'

/** What the page can be opened for beside reading, and what it is called then. */
const modes: Record<string, string> = {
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
async function readOrder(id: string | number, side: Side) {
  const reply = await getOrder(id, side)
  if (side !== 'buyer' || !reply.ok || !reply.data) return reply
  if (reply.data.code && stateOf(reply.data) === 'toPickUp') return reply
  const found = await findPickUpCode(reply.data)
  return found.ok && found.data ? getOrder(id, side) : reply
}

/** An order as one side sees it, with all that is known beside it. */
export function useOrderDetails(side: Side, id: string) {
  const page = usePage()
  const { type = '', invpid, out_trade_no } = page.query
  const mode = Object.hasOwn(modes, type) ? type : undefined
  if (mode) page.title = modes[mode]

  const now = useNow()
  const shops = useShopNames()
  const record = useRecord(async () => {
    // A payment names its order by the number.
    const found = out_trade_no ? await findOrderId(out_trade_no) : { ok: true as const, data: id }
    return found.ok && found.data ? readOrder(found.data, side) : { ...found, data: undefined }
  })
  const beside = shallowReactive<Beside>({})
  onShow(record.renew)

  async function learn(part: keyof Beside) {
    Object.assign(beside, { [part]: await sources[part](record.value!, Number(invpid) || 0) })
  }
  watch(
    () => record.value,
    order => {
      if (!order) return
      // An invoice is audited whatever becomes of its goods.
      if (mode !== 'invoice') page.title = titles[stateOf(order)!] ?? page.title
      shops.askFor([order])
      for (const part of Object.keys(sources) as (keyof Beside)[]) void learn(part)
    },
  )

  const view = computed<OrderView | undefined>(
    () => record.value && { order: record.value, side, now: now.value, ...beside },
  )
  const sight = computed<Sight | undefined>(
    () =>
      record.value && {
        order: record.value,
        side,
        place: 'details',
        mode,
        invoice: beside.invoice ?? undefined,
      },
  )
  return reactive({
    list: computed(() => record.list),
    renew: record.renew,
    view,
    sight,
    shopName: computed(() => record.value && shops.nameOf(record.value)),
  })
}
