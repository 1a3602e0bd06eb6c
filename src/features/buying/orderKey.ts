import { getStorage, removeStorage, setStorage } from '@/common/session'
import { randomText } from '@/runtime/random'

declare module '@/common/session' {
  interface SessionRecord {
    /** An order that was asked for, and that the buyer has not been shown yet. */
    unseenOrder: { goods: number; key: string }
  }
}

/** The key of an order of these goods: the same until the buyer has seen what came of it, also on a page opened anew. */
export function orderKeyFor(goods: number) {
  const unseen = getStorage('unseenOrder')
  const key = unseen?.goods === goods ? unseen.key : randomText()
  setStorage({ unseenOrder: { goods, key } })
  return key
}

export const forgetOrderKey = () => removeStorage('unseenOrder')
