import { apiaxios, type RequestOptions } from '@/common/request'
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
    /** The new default, as long as others may still be marked as one. */
    newDefault: number
  }
}

/** Where orders go unless the buyer chooses otherwise, if they have an address at all. */
export function usualAddress() {
  const address = getStorage('selectAddress')
  return address?.ID ? (address as Address) : undefined
}

export const fullAddress = ({ formattedAddress = '', address = '' }: Partial<Address>) =>
  `${formattedAddress} ${address}`.trim()

/** Who gets a parcel, and where. */
export const receiverText = (address: Partial<Address> = {}) =>
  [address.name, address.address_mobile, fullAddress(address)].filter(Boolean).join(' ')

/** The user's addresses; reading them also renews the usual one. */
export async function getAddress(uid: number, options?: Pick<RequestOptions, 'hideToast' | 'retry'>) {
  const newDefault = getStorage('newDefault')
  if (newDefault) await updateOtherDefaults(uid, newDefault)
  const reply = await apiaxios<{ list?: Address[] }>({
    url: '/address/getShop_AddressList',
    data: { uid },
    failed: '获取收货地址失败',
    ...options,
  })
  // An answer may come after its user has signed out.
  if (reply.ok && getStorage('uid') === uid) {
    const { list } = reply.data
    setStorage({ selectAddress: list?.find(({ isDefault }) => isDefault) ?? list?.[0] ?? {} })
  }
  return reply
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
