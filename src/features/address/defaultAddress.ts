import { apiaxios } from '@/common/request'
import { setStorage } from '@/common/session'

export interface Address {
  ID: number
  isDefault: boolean
  [field: string]: unknown
}

declare module '@/common/session' {
  interface SessionRecord {
    /** Where orders go unless the buyer chooses otherwise; empty when there is no address. */
    selectAddress: Partial<Address>
  }
}

export function keepDefaultAddress(addresses: Address[]) {
  setStorage({ selectAddress: addresses.find(address => address.isDefault) ?? addresses[0] ?? {} })
}

export async function getAddress(uid: number) {
  const reply = await apiaxios<{ list?: Address[] }>({ url: '/address/getShop_AddressList', data: { uid } })
  if (reply.ok) keepDefaultAddress(reply.data.list ?? [])
  return reply
}
