import { reactive, shallowRef } from 'vue'
import { apiaxios } from '@/common/request'
import { getStorage, removeStorage } from '@/common/session'
import { type Address, addressInUse, fullAddress } from '@/features/address/addresses'
import { askNote } from '@/features/order/askNote'
import { type OrderRecord, orderStatus } from '@/features/order/records'
import { onShow, onUnload } from '@/runtime/page'

const receiver = ({ address_id, realName, mobile, address }: OrderRecord): Partial<Address> | undefined =>
  address_id ? { ID: address_id, name: realName, address_mobile: mobile, address } : undefined

/** Where unpaid orders go and what their shops should know. Changes are kept here until `save`. */
export function useDelivery() {
  const chosen = shallowRef<Partial<Address>>()
  const notes = reactive<Record<number, string>>({})

  onShow(() => {
    const address = getStorage('chooseaddress')
    if (address?.ID) chosen.value = address
  })
  onUnload(() => removeStorage('chooseaddress'))

  const addressOf = (order: OrderRecord) => chosen.value ?? receiver(order) ?? addressInUse()
  const noteOf = (order: OrderRecord) => notes[order.ID] ?? order.buyer_comments

  async function editNote(order: OrderRecord) {
    const note = await askNote(noteOf(order))
    if (note !== undefined) notes[order.ID] = note
  }

  /** Answers why it did not work, if so. */
  async function save(orders: OrderRecord[]) {
    const replies = await Promise.all(
      orders.map(order => {
        const address = addressOf(order)
        return apiaxios({
          url: '/order/updateOrderStatusAndProcess',
          method: 'PUT',
          data: {
            ID: order.ID,
            address_process_id: order.address_process_id,
            address_id: address?.ID ?? 0,
            mobile: address?.address_mobile ?? 0,
            realName: address?.name ?? '',
            address: address ? fullAddress(address) : '',
            status: orderStatus.unpaid,
            buyer_comments: noteOf(order),
          },
          hideToast: true,
        })
      }),
    )
    for (const reply of replies) if (!reply.ok) return `更新订单状态和地址失败(${reply.msg})`
  }

  return { addressOf, noteOf, editNote, save }
}
