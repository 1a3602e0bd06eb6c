import { readStorage, writeStorage } from '@/runtime/storage'

const key = 'independence'

/** The one shop that this app is bound to, if it is: there the mall around the shop stays out of sight. */
export const independentShop = () => readStorage<number | string>(key)

export const bindToShop = (shop: number) => writeStorage(key, shop)
