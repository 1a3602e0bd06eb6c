/** What the platform or a shop has to tell. */
export interface Notice {
  ID: number
  /** "0" is the platform. */
  shop_id: string
  /** For whom it is; see `shopAudiences` and `platformAudiences`. */
  accept: string
  title: string
  content: string
  imgUrl: string
  /** An address to go on to. */
  hrefs: string
  /** A hidden one is seen by its own shop alone. */
  is_show: boolean
  /** Unix seconds. */
  create_time: number
}

/** `choice` is what the shop chooses when it writes. */
export const shopAudiences: Record<string, { tag: string; choice: string }> = {
  '3': { tag: '关注粉丝专属', choice: '关注用户' },
  '4': { tag: '会员专属', choice: '本店会员' },
  '6': { tag: '所有人(店铺消息页)', choice: '所有人(只在店铺消息页可见)' },
}
export const followers = '3'
export const members = '4'
export const shopPage = '6'

export const platformAudiences: Record<string, string> = {
  '1': '所有店铺',
  '2': '所有普通用户',
  '5': '所有用户',
}
export const everyone = '5'

export const newestFirst = (one: Notice, other: Notice) => other.create_time - one.create_time

/** The longest that each text of a notice may be. */
export const longest = { title: 50, content: 255, hrefs: 255 }
