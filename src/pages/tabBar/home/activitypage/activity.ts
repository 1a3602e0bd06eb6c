import { apiaxios, type Reply } from '@/common/request'
import { groundForWhite } from '@/common/contrast'
import type { Category } from '@/features/goods/categories'
import type { Parameters, Query } from '@/runtime/address'

/** How the operator dresses an activity. */
export interface Activity {
  /** Title of the activity. */
  recommended_activities?: string
  background_color: string
  /** 1 is a light back button, for a dark ground. */
  return_style: number
  /** 1 shows the title image and a search field, 2 the same mirrored, 3 the image alone. */
  navigation_style: number
  navigation_img?: string
  /** 1 lists the goods with the price in points first, 2 with the price in money; others list none. */
  goods_list: number
  top_list_img?: string
  top_list_word?: string
  /** 1 shows a second strip of goods. */
  central_list?: number
}

export async function getpageinfo(ID: number): Promise<Reply<Activity>> {
  const reply = await apiaxios<{ reh?: Partial<Activity> | null }>({
    url: '/home_activities/getHomeActivities',
    data: { ID },
  })
  if (!reply.ok) return reply
  const record = reply.data.reh ?? {}
  const ground = record.background_color || '#ff0000'
  const return_style = record.return_style || 1
  const data = {
    ...record,
    background_color: return_style === 1 ? groundForWhite(ground) : ground,
    return_style,
    navigation_style: record.navigation_style || 1,
    goods_list: record.goods_list || 1,
  }
  return { ok: true, data }
}

interface Landing {
  /** The activity's record. */
  ID: number
  /** The first-level category that the activity is made for; 0 is none. */
  first_id: number
  /** The activity shows the goods of that category alone. */
  ownCategory: boolean
  /** The price up to which goods take part. */
  MaxPrice?: number
}

/** The server applies these as they are. */
const priceLimits: Record<number, number> = { 1: 499, 2: 999 }

export function readLanding(query: Query): Landing {
  const type = Number(query.activity)
  const first_id = Number(query.first_id) || 0
  return {
    ID: Number(query.sty),
    first_id,
    ownCategory: !(type <= 2) && first_id > 0,
    MaxPrice: priceLimits[type],
  }
}

/** What the goods list asks for under a tab, one of the categories below it, and a searched name. */
export function goodsFilter(
  { ownCategory, first_id: own, MaxPrice }: Landing,
  tab: Category,
  chosen?: Category,
  Name?: string,
): Parameters {
  // A recommended category stands under no tab of its own, but names its parent.
  const path = [ownCategory && own, tab.ID || chosen?.parentId, chosen?.ID].filter(Boolean)
  const [first_id, second_id, third_id] = path as number[]
  return { remain_count_not_zero: true, first_id, second_id, third_id, MaxPrice, Name: Name || undefined }
}

interface StripGoods {
  ID: number
  name: string
  GoodsBannerImgs?: string
  marketPrice: number
}

const strips = { top: 'getHomeRecommendedT', central: 'getHomeRecommendedF' }
export type StripPlace = keyof typeof strips

export async function getStrip(place: StripPlace, first_id: number) {
  const reply = await apiaxios<{ list?: StripGoods[] | null }>({
    url: `/home_recommended_management/${strips[place]}`,
    data: { first_id: first_id || undefined },
  })
  return reply.ok ? (reply.data.list ?? []).filter(row => row.ID) : undefined
}
