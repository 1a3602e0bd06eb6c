import { reactive, shallowRef } from 'vue'
import { apiaxios } from '@/common/request'
import { getStorage, removeStorage, signedIn } from '@/common/session'
import { type Address, addressInUse, fullAddress, getAddress } from '@/features/address/addresses'
import { askNote } from '@/features/order/askNote'
import { type OrderRecord, orderStatus } from '@/features/order/records'
import { onHide, onShow, onUnload } from '@/runtime/page'
import { topPage } from '@/runtime/stack'

const addressList = '/pages/user/address/address'

const receiver = ({ address_id, realName, mobile, address }: OrderRecord): Partial<Address> | undefined =>
  address_id ? { ID: address_id, name: realName, address_mobile: mobile, address } : undefined

const isOther = (address: Address, { realName, mobile, address: text }: OrderRecord) =>
  address.name !== realName || address.address_mobile !== mobile || fullAddress(address) !== text

/** Where unpaid orders go and what their shops should know. Changes are kept here until `save`. */
export function useDelivery() {
  const chosen = shallowRef<Partial<Address>>()
  /** The buyer's addresses, once they may have changed them from here. */
  const own = shallowRef<Address[]>([])
  let hasLookedAtAddresses = false
  const notes = reactive<Record<number, string>>({})

  function readChosen() {
    const address = getStorage('chooseaddress')
    chosen.value = address?.ID ? address : undefined
  }
  async function renew() {
    const reply = await getAddress(signedIn()!.uid)
    if (!reply.ok) return
    own.value = reply.data.list ?? []
    readChosen()
  }

  onShow(() => {
    readChosen()
    if (hasLookedAtAddresses && signedIn()) renew()
    hasLookedAtAddresses = false
  })
  onHide(() => (hasLookedAtAddresses = topPage().path === addressList))
  onUnload(() => removeStorage('chooseaddress'))

  /** Where an order shall go now; nothing when it stays as it was ordered. */
  function redirected(order: OrderRecord) {
    if (chosen.value || !order.address_id) return chosen.value ?? addressInUse()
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

  return { addressOf, noteOf, editNote, save }
}
