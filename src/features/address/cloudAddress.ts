import { apiaxios, type Reply } from '@/common/request'
import { loadProvinces, type Region, regionOf } from './region'

/** An address in the user's own address book, which no order reads. */
export interface CloudAddress {
  _id: string
  name: string
  mobile: string
  /** Of the last level that was picked, such as the district. */
  area_code: string
  address: string
  formatted_address: string
  is_default: boolean
}

export type PlacedAddress = CloudAddress & { region: Region }

/** The address with its region in words. */
export async function findCloudAddress(_id: string): Promise<Reply<PlacedAddress>> {
  const reply = await apiaxios<CloudAddress>({ url: '/cloud_address/find', data: { _id } })
  if (!reply.ok) return reply
  const region = regionOf(reply.data.area_code, await loadProvinces())
  return { ok: true, data: { ...reply.data, region } }
}
