import { dropStorage, readStorage, writeStorage } from '@/runtime/storage'
import type { Courier } from './couriers'

const key = 'label'

/** The courier picked last: it waits here until an order goes with it. */
export const chosenCourier = {
  read: () => readStorage<Courier>(key),
  keep: (courier: Courier) => writeStorage(key, courier),
  forget: () => dropStorage(key),
}
