import { apiaxios } from '@/common/request'
import { getStorage, removeStorage, setStorage } from '@/common/session'

export interface Address {
  ID: number
  uid: number
  name: string
  address_mobile: string
  /** The region in words, such as "浙江省 杭州市 西湖区". */
  formattedAddress: string
  /** The region as places in the lists of the picker: "10,0,2". */
  formattedCode: string
  /** Street, house and room. */
  address: string
  isDefault: boolean
}

declare module '@/common/session' {
  interface SessionRecord {
    /** Where orders go unless the buyer chooses otherwise; empty when there is no address. */
    selectAddress: Partial<Address>
    /** Chosen for the order under way, which forgets it at its end. */
    chooseaddress: Partial<Address>
    /** The new default, as long as others may still be marked as one. */
    newDefault: number
  }
}

const existing = (address?: Partial<Address>) => (address?.ID ? (address as Address) : undefined)

/** What the buyer has chosen for the order under way. */
export const chosenAddress = () => existing(getStorage('chooseaddress'))

/** Where the order under way goes, if the buyer has an address at all. */
export const addressInUse = () => chosenAddress() ?? existing(getStorage('selectAddress'))

export const fullAddress = ({ formattedAddress = '', address = '' }: Partial<Address>) =>
  `${formattedAddress} ${address}`.trim()

/** Keeps what is remembered of a user's addresses in step with them. */
function remember(addresses: Address[]) {
  setStorage({ selectAddress: addresses.find(({ isDefault }) => isDefault) ?? addresses[0] ?? {} })
  const chosen = chosenAddress()
  if (!chosen) return
  const chooseaddress = addresses.find(({ ID }) => ID === chosen.ID)
  if (chooseaddress) setStorage({ chooseaddress })
  else removeStorage('chooseaddress')
}

/** The user's addresses; reading them also renews the remembered ones. */
export async function getAddress(uid: number) {
  const newDefault = getStorage('newDefault')
  if (newDefault) await updateOtherDefaults(uid, newDefault)
  const reply = await apiaxios<{ list?: Address[] }>({
    url: '/address/getShop_AddressList',
    data: { uid },
    failed: '获取收货地址失败',
  })
  // An answer may come after its user has signed out.
  if (reply.ok && getStorage('uid') === uid) remember(reply.data.list ?? [])
  return reply
}

/** An address as it is now; nothing when it is gone. When that can't be known, it stays. */
export async function currentAddress(uid: number, known: Address) {
  const reply = await getAddress(uid)
  return reply.ok ? reply.data.list?.find(({ ID }) => ID === known.ID) : known
}

/** Makes all other addresses no default any more; answers how that went. */
export async function updateOtherDefaults(uid: number, saved: number) {
  setStorage({ newDefault: saved })
  const reply = await apiaxios<{ list?: Address[] }>({
    url: '/address/getShop_AddressList',
    data: { uid, notAllIsDefault: true, isDefault: 1 },
    hideToast: true,
  })
  if (!reply.ok) return reply.why === 'failed' ? '更新成功，但查找其他出错' : '更新成功，但查找其他默认失败'
  const defaults = reply.data.list ?? []
  // It may have been changed on another phone since.
  const others = defaults.some(({ ID }) => ID === saved) ? defaults.filter(({ ID }) => ID !== saved) : []
  const updates = await Promise.all(
    others.map(({ ID }) =>
      apiaxios({
        url: '/address/updateDefaultShop_Address',
        method: 'PUT',
        data: { ID, isDefault: false },
        idempotent: true,
        followUp: true,
        hideToast: true,
      }),
    ),
  )
  if (updates.some(({ ok }) => !ok)) return '更新成功，但更新其他默认地址状态有失败'
  removeStorage('newDefault')
  return '更新成功'
}
