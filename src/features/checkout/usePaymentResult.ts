import { computed, reactive, watch } from 'vue'
import { useRecord } from '@/common/useRecord'
import { useSummaries } from '@/common/useSummaries'
import { findOrders } from '@/features/order/findOrders'
import { paidOrders } from '@/features/order/money/standing'
import { findPickUpCode } from '@/features/order/pickUp'
import { isIn, type OrderRecord, orderStatus } from '@/features/order/records'
import { wasPaid } from '@/features/order/summary'
import { onShow } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import { wait } from '@/runtime/wait'

const isNoted = ({ status }: OrderRecord) => status !== orderStatus.unpaid

/** What has become of a payment for these orders, with the codes of those that their buyer picks up. */
export function usePaymentResult(ids: number[]) {
  const orders = useRecord(() => findOrders(ids))
  /** The mall notes a payment in its own time; for the payer the provider's word is enough. */
  const settled = paidOrders()
  /** Of several orders, one may have been cancelled and not paid. */
  const paid = computed(
    () => orders.value?.filter(order => wasPaid(order) || settled.includes(order.ID)) ?? [],
  )
  const isPaid = computed(
    () => paid.value.length > 0 && orders.value!.every(order => isNoted(order) || paid.value.includes(order)),
  )

  const codes = useSummaries(ID => findPickUpCode(paid.value.find(order => order.ID === ID)!))
  /** An order gets its code only once the mall has noted the payment, and its answer may be lost. */
  const waitsForCode = computed(() =>
    paid.value.some(
      order =>
        order.way === 1 && isIn('unpaid', 'paid', 'toPickUp')({ order }) && !codes.summaries.has(order.ID),
    ),
  )
  let looksLeft = 15
  async function askForCodes() {
    const isHere = stayingHere()
    await codes.askFor(paid.value.filter(isNoted).map(({ ID }) => ID))
    if (!waitsForCode.value || looksLeft-- <= 0) return
    await wait(2000)
    if (!isHere()) return
    const known = paid.value
    await orders.renew()
    // Orders that could not be read again set nothing off.
    if (paid.value === known) await askForCodes()
  }
  watch(paid, askForCodes)

  // The payment may have arrived while the page was covered.
  onShow(() => {
    if (ids.length && (!isPaid.value || waitsForCode.value)) orders.renew()
  })
  return reactive({ list: orders.list, renew: orders.renew, paid, isPaid, codes: codes.summaries })
}
