import { reactive, ref } from 'vue'
import { askMessages, ownFields, publicSelf } from '@/common/messaging'
import type { Reply } from '@/common/request'
import { useAnswer } from '@/common/useAnswer'
import type { PageOf } from '@/common/usePagedList'
import type { User } from '@/common/session'
import { pictures } from '@/common/text'
import { findGoods } from '@/features/goods/categoryGoods'
import type { GoodsRecord } from '@/features/goods/records'
import { toast } from '@/runtime/feedback'
import { onShow } from '@/runtime/page'
import { settings } from '@/store/settings'
import { report } from '../visits'
import { hasConsult, type Room } from './entry'

interface ConsultRecord {
  ID: number
  product_id: number
  /** Unix seconds. */
  lately_time: number
}

const pause = 10_000
const { website } = settings

/** What a card tells of an item. */
export const cardOf = ({ ID, name, marketPrice, GoodsBannerImgs, goodsDetailsImgs }: GoodsRecord) =>
  JSON.stringify({
    ID,
    detailImgs: pictures(goodsDetailsImgs)[0] ?? '',
    bannerImgs: pictures(GoodsBannerImgs)[0] ?? '',
    name,
    marketPrice,
  })

/** The shop's item that the customer of a room looked at last, for both sides to see. */
export function useConsult(room: Room, user: User) {
  const isOffered = hasConsult(room)
  const isCustomer = room.side === 1
  const customer = ownFields(isCustomer ? publicSelf(user) : (room.other ?? publicSelf(user)))
  /** What the customer came from; the shop comes from none. */
  const origin = isOffered && isCustomer ? room.goods : 0
  /** Who comes from an item sees that one until they ask for a newer one. */
  let product = origin
  let isLatest = !origin
  const isOpen = ref(product > 0)
  let asked = -pause

  const getRecords = () =>
    askMessages<PageOf<ConsultRecord>>('getLatelyConsultRecordList', {
      data: { website, shopId: room.shop, ...customer },
      hideToast: true,
      retry: true,
    })

  /** Whether the customer has looked at something since they came. Both times are of their own phone. */
  const isNewer = ({ lately_time }: ConsultRecord) => !origin || lately_time >= room.looked

  const item = useAnswer(
    async (): Promise<Reply<{ reshop_goods?: GoodsRecord }>> => {
      if (isLatest) {
        const reply = await getRecords()
        const known = reply.ok ? reply.data.list?.[0] : undefined
        // The service may not have heard yet of what the customer came from.
        if (known && isNewer(known)) product = known.product_id
        else if (!reply.ok && !product) return reply
      }
      return product ? findGoods(product, { hideToast: true }) : { ok: true, data: {} }
    },
    ({ reshop_goods }) => reshop_goods,
  )

  /** Keeps what the customer came from, unless they have looked at something since. */
  async function keep() {
    const reply = await getRecords()
    if (!reply.ok) return
    const known = reply.data.list?.[0]
    if (known && isNewer(known)) return
    const look = { latelyTime: room.looked, productId: origin }
    if (known) report('updateLatelyConsultRecord', known.ID, look)
    else {
      const data = { website, ...look, ...customer, shopId: room.shop }
      askMessages('addLatelyConsultRecord', { method: 'POST', data, hideToast: true })
    }
  }
  if (origin) keep()
  onShow(() => void (isOffered && item.renew()))

  return reactive({
    isOffered,
    isOpen,
    item,
    /** The customer may have gone on to another item since the room was opened. */
    toggle() {
      isOpen.value = !isOpen.value
      if (isOpen.value) item.renew()
    },
    reload() {
      if (performance.now() - asked < pause) return toast('每次请求间隔至少10秒', { duration: 2000 })
      asked = performance.now()
      isLatest = true
      item.renew()
    },
  })
}
