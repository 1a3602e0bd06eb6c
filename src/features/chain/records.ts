import { beijing, day, hasHappened, type Time } from '@/common/dates'

/** A shop's programme: who buys its goods through a member joins below them, and both levels above earn. */
export interface ChainRecord {
  ID: number
  name: string
  icon: string
  cover: string
  explain: string
  /** So many pieces make a buyer a member. */
  doorsill: number
  /** 1 to 4; only 3 has identities. */
  version_id: number
  shop_id: number
  shop_name: string
  is_open: boolean
  /** The chain's model: a pyramid, or two tracks. */
  is_tightening: boolean
  /** Who earns on a dealer's own purchase: the level above, else the dealer. */
  is_for_oneself: boolean
  /** 1 while the chain is in effect. */
  status: number
  multiplier?: number
  activity_multiplier?: number
  begin_time?: string
  end_time?: string
}

export const identityVersion = 3

/** The rules that a version fixes; `undefined` where the shop chooses them. */
export const versionRules = (version: number) =>
  version === identityVersion
    ? undefined
    : { is_open: true, is_tightening: version !== 1, is_for_oneself: true }

export const chainStatus = {
  none: 0,
  waiting: 1,
  approved: 2,
  refused: 3,
  unpaid: 4,
  frozen: 5,
  thawing: 6,
  closed: 9,
} as const

/** A shop's application for one version, and the operator's decision on it. */
export interface ChainReview {
  ID: number
  shop_id: number
  shop_name: string
  chain_id: number
  version: number
  /** See `chainStatus`. */
  status: number
  /** What was paid for it; a chain that cost nothing is on trial. */
  money: number
  try_time: string
  expiration: string
  reason: string
}

/** A chain in its shop's own list. */
export interface ShopChain {
  ID: number
  chain_id: number
  version_id: number
  /** See `chainStatus`. */
  apply_status: number
  money: number
  name: string
  icon: string
  shop_id: number
  shop_name: string
}

/** The operator's texts about chains, and which versions are open: `version1_status` and the like. */
export type ChainVersions = {
  illustrate: string
  number: number
  ask: string
} & Record<`version${1 | 2 | 3 | 4}_${'illustrate' | 'describe'}`, string> &
  Record<`version${1 | 2 | 3 | 4}_status`, number>

/** How many times a purchase counts towards what its buyer may earn, in general and during an activity. */
export interface ChainCashback {
  ID: number
  chain_id: number
  user_id: number
  multiplier: number
  activity_multiplier: number
  begin_time: string
  end_time: string
}

export interface ChainGoods {
  ID: number
  chain_id: number
  version_id: number
  goods_id: number
  goods_name: string
  goods_img: string
  price: number
  /** See `goodsStatus`. */
  status: number
  reason: string
  is_special: boolean
  is_off: number
}
export const goodsStatus = { waiting: 0, approved: 1, refused: 2 } as const
export const goodsStatusTexts = ['待审核', '审核已通过', '审核未通过']

/** What one piece of a specification pays the two levels above its buyer, in cents and in points. */
export interface ChainSku {
  ID: number
  good_id: number
  goods_id: number
  chain_id: number
  shop_id: number
  sku_id: number
  sku_name: string
  sku_img: string
  sale_price: number
  purchase_price: number
  first_proportion: number
  second_proportion: number
  first_integral_proportion: number
  second_integral_proportion: number
  is_off: number
}

/** What members of a version-3 chain can become. */
export interface ChainIdentity {
  ID: number
  chain_id: number
  identity_name: string
  identity_type: number
  /** Whether one threshold is enough. */
  doorsill_type: boolean
  /** The team's turnover to reach, in cents; 0 when that is no threshold. */
  team_total: number
  /** Percent. */
  proportion: number
  /** 1 is a dealer; ordinary members earn nothing. */
  flag: number
  /** Whether `proportion` of the sales is earned, else what the goods pay. */
  is_use: boolean
}

/** An item that qualifies its buyer for an identity. */
export interface SpecialGoods {
  ID: number
  chain_identity_id: number
  goods_id: number
}

/** The date in Beijing at this time. */
export const dayIn = (time: Time) => new Date(new Date(time).getTime() + beijing).toISOString().slice(0, 10)

/** An activity's days are those of Beijing; the service keeps their limits in universal time. */
export function windowOfDays(first: string, last: string) {
  const before = new Date(Date.parse(first) - day).toISOString().slice(0, 10)
  return { b_time: `${before} 16:00:00`, e_time: `${last} 15:59:59` }
}

/** The first and the last day of an activity, as they were chosen; nothing when there is none. */
export const daysOfWindow = ({ begin_time, end_time }: Pick<ChainRecord, 'begin_time' | 'end_time'>) =>
  hasHappened(begin_time) && hasHappened(end_time)
    ? ([dayIn(begin_time!), dayIn(end_time!)] as const)
    : undefined

type Multiples = Pick<ChainRecord, 'multiplier' | 'activity_multiplier' | 'begin_time' | 'end_time'>

export function multipleAt(chain: Multiples, now: Time) {
  const time = new Date(now).getTime()
  const isActive =
    daysOfWindow(chain) && Date.parse(chain.begin_time!) <= time && time <= Date.parse(chain.end_time!)
  return (isActive ? chain.activity_multiplier : chain.multiplier) || 1
}
