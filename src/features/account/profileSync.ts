import { askMessages } from '@/common/messaging'
import type { RequestOptions } from '@/common/request'
import type { ShopRecord, UserRecord } from '@/common/session'

/** ISO with milliseconds; nothing for a time that can't be read. */
const isoTime = (time?: string) => new Date(time ?? NaN).toJSON()

const buyerProfile = (user: UserRecord) => ({
  user_type: '1',
  uid: user.ID,
  gender: user.gender,
  avatar: user.avatar,
  nickname: user.nickname,
  created_at: isoTime(user.CreatedAt),
  username: user.username,
  mobile: user.mobile,
  parent_id: user.parent_id,
  shop_id: user.shop_id,
})

const shopProfile = (shop: ShopRecord) => ({
  uid: shop.ID,
  user_type: '2',
  usernames: shop.usernames,
  name: shop.name,
  head_img: shop.head_img,
  created_at: isoTime(shop.CreatedAt),
})

/** Brings the messaging service up to date, which keeps names and pictures of its own. */
const sync = (data: Record<string, unknown>, texts: Partial<RequestOptions>) =>
  askMessages('syncPartUserInfoByID', { method: 'POST', data, idempotent: true, followUp: true, ...texts })

const quiet = { hideToast: true }

/** Says how it goes only when `texts` do. */
export const syncBuyer = (user: UserRecord, texts: Partial<RequestOptions> = quiet) =>
  sync(buyerProfile(user), texts)
export const syncShop = (shop: ShopRecord, texts: Partial<RequestOptions> = quiet) =>
  sync(shopProfile(shop), texts)
