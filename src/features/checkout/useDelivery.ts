import { reactive } from 'vue'
import { apiaxios } from '@/common/request'
import { type Address, fullAddress, receiverText } from '@/features/address/addresses'
import { useReceiver } from '@/features/address/useReceiver'
import { askNote } from '@/features/order/askNote'
import { type OrderRecord, orderStatus } from '@/features/order/records'

const receiver = ({ address_id, realName, mobile, address }: OrderRecord): Partial<Address> | undefined =>
  address_id ? { ID: address_id, name: realName, address_mobile: mobile, address } : undefined

/** Where unpaid orders go and what their shops should know. Changes are kept here until `save`. */
export function useDelivery() {
  const { receiverOf, renewAddress, settleAddress } = useReceiver()
  const notes = reactive<Record<number, string>>({})

  const addressOf = (order: OrderRecord) => receiverOf(receiver(order))
  /** As the buyer reads them. */
  const receiversOf = (orders: OrderRecord[]) => orders.map(order => receiverText(addressOf(order))).join()
  const noteOf = (order: OrderRecord) => notes[order.ID] ?? order.buyer_comments

  async function editNote(order: OrderRecord) {
    const note = await askNote(noteOf(order))
    if (note !== undefined) notes[order.ID] = note
  }

  /** Stores the address and note of each order, changed or not. Answers why it did not work, if so. */
  async function save(orders: OrderRecord[]) {
    const replies = await Promise.all(
      orders.map(order => {
        const address = addressOf(order) ?? {}
        return apiaxios({
          url: '/order/updateOrderStatusAndProcess',
          method: 'PUT',
          data: {
            ID: order.ID,
            address_process_id: order.address_process_id,
            address_id: address.ID ?? 0,
            mobile: address.address_mobile ?? 0,
            realName: address.name ?? '',
            address: fullAddress(address),
            status: orderStatus.unpaid,
            buyer_comments: noteOf(order) || undefined,
          },
          hideToast: true,
        })
      }),
    )
    const failed = replies.find(reply => !reply.ok)
    if (!failed) return
    renewAddress()
    return `更新订单状态和地址失败(${failed.msg})`
  }

  return { addressOf, receiversOf, settleAddress, noteOf, editNote, save }
}
