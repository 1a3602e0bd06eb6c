import { reactive, shallowRef } from 'vue'
import { useOnce } from '@/common/useOnce'
import { getLatest } from './findOrders'
import { beginFault, mayBegin, operate, type Operation, type Place } from './operate'
import { dispatch } from './operations'
import type { OrderRecord } from './records'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- Each operation knows what its own form holds.
export type AnyOperation = Operation<any>

/**
 * Where the buttons of orders lead: operations run here one at a time, and `DeskSheets` shows what lies over the
 * page meanwhile. `changed` hears of each order that has changed, `refused` of each refusal.
 */
export function useDesk(
  place: Place,
  changed: (operation: AnyOperation) => unknown,
  refused?: () => unknown,
) {
  const { isBusy, once } = useOnce()
  /** The operation whose form is open. Its order was last changed at `since` when it was opened. */
  const asking = shallowRef<{ operation: AnyOperation; order: OrderRecord; since: string }>()
  /** The order whose parcel is looked at. */
  const traced = shallowRef<OrderRecord>()
  /** The service for which somebody is being chosen. */
  const dispatched = shallowRef<OrderRecord>()

  function close() {
    asking.value = dispatched.value = undefined
  }

  /** A sheet goes on with the order as it is now, and closes where that leaves nothing to do. */
  async function readAgain(seen: OrderRecord) {
    const operation = asking.value?.operation ?? (dispatched.value && dispatch)
    if (!operation) return
    const reply = await getLatest(seen, { hideToast: true })
    if (!reply.ok) return
    const order = reply.data
    if (!order || beginFault(operation, order)) close()
    else if (asking.value) asking.value = { ...asking.value, order }
    else dispatched.value = order
  }

  const run = (operation: AnyOperation, order: OrderRecord, input: object) =>
    once(async () => {
      const isDone = await operate(operation, order, input, place, () =>
        Promise.all([refused?.(), readAgain(order)]),
      )
      if (!isDone) return
      close()
      await changed(operation)
    })

  return reactive({
    asking,
    traced,
    dispatched,
    isBusy,
    run,
    close,
    /** Begins with the form where there is one: what was typed stays until the order has changed. */
    begin(operation: AnyOperation, order: OrderRecord) {
      if (isBusy.value || !mayBegin(operation, order)) return
      if (operation.asks) asking.value = { operation, order, since: order.UpdatedAt }
      else return run(operation, order, {})
    },
  })
}

export type Desk = ReturnType<typeof useDesk>
