import { dropStorage, readStorage, writeStorage } from '@/runtime/storage'
import type { Courier } from './couriers'

const key = 'label'

/** The courier picked last: the next parcels begin with it, until an order goes with it. */
export const chosenCourier = {
  read: () => readStorage<Courier>(key),
  keep: (courier: Courier) => writeStorage(key, courier),
  forget: () => dropStorage(key),
}
