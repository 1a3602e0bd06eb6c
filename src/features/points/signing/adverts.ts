import { askPoints } from '@/common/market'
import { apiaxios, type Reply } from '@/common/request'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import type { Advert } from '../records'

/** What a buyer watches before the points of a day, and for how many seconds. */
export interface Watch extends Advert {
  watch_time: number
}

const none = { ok: true, data: undefined } as const

/** The mall's gift to new buyers has a video of its own. */
export async function findGiftVideo(): Promise<Reply<Watch | undefined>> {
  const activity = await askPoints<{ renuis?: { video_url?: string } }>(
    'findNewUserIntegralSign',
    { is_on: true },
    'GET',
    { refused: '查找新人签到积分配置失败', failed: '查找新人签到积分配置出错' },
  )
  if (!activity.ok) return activity
  const { video_url } = activity.data.renuis ?? {}
  if (!video_url) {
    toast('没有配置观看视频')
    return none
  }
  const terms = await askPoints<{ reintegral?: Omit<Watch, 'video_url'> }>(
    'findNewUserIntegralSku',
    {},
    'GET',
    { refused: '查找新人签到积分额外配置失败', failed: '查找新人签到积分额外配置出错' },
  )
  if (!terms.ok) return terms
  const { reintegral } = terms.data
  return reintegral ? { ok: true, data: { ...reintegral, video_url } } : none
}

function findAdvert(shop_id: number, name: string, ending = '') {
  return askPoints<{ list?: Advert[] }>(
    'getAdvertList',
    { shop_id, StatusIsNotNull: true, status: 1, IsStartIsNotNotNull: true, is_start: true },
    'GET',
    { refused: `查找${name}广告失败${ending}`, failed: `查找${name}广告出错${ending}` },
  )
}

/** The advert of the order's shop, else that of the mall's own. */
export async function findShopAdvert(shop: number, order: number): Promise<Reply<Watch | undefined>> {
  const found = await apiaxios<{ reorder?: { watch_time?: number } }>({
    url: '/order/findOrder',
    data: { ID: order },
    refused: '查找订单失败',
    failed: '查找订单出错',
  })
  if (!found.ok) return found
  const { watch_time = 0 } = found.data.reorder ?? {}

  const isOwn = shop === settings.fallbackShop
  const own = await findAdvert(shop, '店铺', isOwn ? '' : '，准备查找推荐店铺广告')
  const isFound = own.ok && own.data.list?.length
  const last = isOwn || isFound ? own : await findAdvert(settings.fallbackShop, '推荐店铺')
  const advert = last.ok ? last.data.list?.[0] : undefined
  if (advert) return { ok: true, data: { ...advert, watch_time } }
  // The shop may have one, when its answer was lost.
  if (!own.ok) return own
  return last.ok ? none : last
}
