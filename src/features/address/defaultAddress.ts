import { apiaxios } from '@/common/request'
import { setStorage } from '@/common/session'

export interface Address {
  ID: number
  isDefault: boolean
  /** Who receives. */
  name?: string
  address_mobile?: string
  /** Province, city and district. */
  formattedAddress?: string
  /** Street and house. */
  address?: string
}

export const fullAddress = ({ formattedAddress = '', address = '' }: Partial<Address>) =>
  `${formattedAddress} ${address}`.trim()

declare module '@/common/session' {
  interface SessionRecord {
    /** Where orders go unless the buyer chooses otherwise; empty when there is no address. */
    selectAddress: Partial<Address>
  }
}

export async function getAddress(uid: number) {
  const reply = await apiaxios<{ list?: Address[] }>({ url: '/address/getShop_AddressList', data: { uid } })
  if (reply.ok) {
    const list = reply.data.list ?? []
    setStorage({ selectAddress: list.find(address => address.isDefault) ?? list[0] ?? {} })
  }
  return reply
}
