import type { Position } from '@/runtime/gcj02'
import { request } from '@/runtime/http'
import { getPosition } from '@/runtime/location'
import { settings } from '@/store/settings'

export interface Address {
  province: string
  city: string
  district: string
  /** The whole address in one line. */
  address: string
}

/** The address at a position, or nothing when it can't be looked up. */
async function findAddress({ longitude: lng, latitude: lat }: Position) {
  try {
    const { status, data } = await request({ url: settings.addressService, data: { lng, lat } })
    return status === 200 ? (data as Address) : undefined
  } catch {
    return undefined
  }
}

/**
 * Where this phone is, with the address there. A phone that finds no position is asked again, up to
 * `tries` times; a user who refused is not.
 */
export async function getLocation(tries = 3) {
  let position = await getPosition()
  while (!position.ok && position.why === 'failed' && --tries > 0) position = await getPosition()
  return position.ok ? { ...position, address: await findAddress(position) } : position
}
