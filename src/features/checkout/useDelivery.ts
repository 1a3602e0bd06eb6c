import { reactive, shallowRef } from 'vue'
import { apiaxios } from '@/common/request'
import { signedIn } from '@/common/session'
import { type Address, fullAddress, getAddress, usualAddress } from '@/features/address/addresses'
import { askNote } from '@/features/order/askNote'
import { type OrderRecord, orderStatus } from '@/features/order/records'
import { toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'

const receiver = ({ address_id, realName, mobile, address }: OrderRecord): Partial<Address> | undefined =>
  address_id ? { ID: address_id, name: realName, address_mobile: mobile, address } : undefined

const isOther = (address: Address, { realName, mobile, address: text }: OrderRecord) =>
  address.name !== realName || address.address_mobile !== mobile || fullAddress(address) !== text

/** Where unpaid orders go and what their shops should know. Changes are kept here until `save`. */
export function useDelivery() {
  /**
   * Where the buyer has chosen on this page to send the orders instead. Once that address is gone this is empty: no
   * other takes its place until they have looked at their addresses again.
   */
  const chosen = shallowRef<Partial<Address>>()
  /** The buyer's addresses, once they may have changed them from here. */
  const own = shallowRef<Address[]>([])
  const notes = reactive<Record<number, string>>({})

  async function renew() {
    const asked = chosen.value?.ID
    const isHere = stayingHere()
    const reply = await getAddress(signedIn()!.uid)
    // An answer from before another choice doesn't know that one.
    if (!reply.ok || chosen.value?.ID !== asked) return
    own.value = reply.data.list ?? []
    if (!asked) return
    chosen.value = own.value.find(({ ID }) => ID === asked) ?? {}
    if (!chosen.value.ID && isHere()) toast('收货地址已被删除，请重新选择')
  }

  /** The buyer is back from their addresses, where they may have chosen one or corrected that of an order. */
  function lookAgain(address?: Address) {
    chosen.value = address ?? (chosen.value?.ID ? chosen.value : undefined)
    return renew()
  }

  /** Where an order shall go now; nothing when it stays as it was ordered. */
  function redirected(order: OrderRecord) {
    if (chosen.value || !order.address_id) return chosen.value ?? usualAddress()
    const corrected = own.value.find(({ ID }) => ID === order.address_id)
    return corrected && isOther(corrected, order) ? corrected : undefined
  }
  const addressOf = (order: OrderRecord) => redirected(order) ?? receiver(order)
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
    await renew()
    return `更新订单状态和地址失败(${failed.msg})`
  }

  return { addressOf, lookAgain, noteOf, editNote, save }
}
