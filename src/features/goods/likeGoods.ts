import { buyer, getStorage, setStorage, signedIn } from '@/common/session'

declare module '@/common/session' {
  interface SessionRecord {
    /** The goods that a buyer opened last, newest first; the server finds similar ones by them. */
    likeGoodsCache: number[]
  }
}

const limit = 3

const lastOpened = () => getStorage('likeGoodsCache') || []

/** What recommendations go by: nothing for those who don't want any of their own. */
export const likeGoods = () => (getStorage('isSwitch') === false ? [] : lastOpened())

/** The same item may stand more than once: opened again, it weighs more. */
export function rememberLikeGoods(id: number) {
  if (signedIn()?.userType === buyer) setStorage({ likeGoodsCache: [id, ...lastOpened()].slice(0, limit) })
}
