import { shallowReactive } from 'vue'
import { askMessages, ownFields, publicSelf } from '@/common/messaging'
import type { PageOf } from '@/common/usePagedList'
import type { User } from '@/common/session'
import { pictures } from '@/common/text'
import { findGoods } from '@/features/goods/categoryGoods'
import type { GoodsRecord } from '@/features/goods/records'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import { hasConsult, type Room } from './entry'
import { report } from './requests'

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
  const panel = shallowReactive<{ goods?: GoodsRecord; isOpen: boolean }>({ isOpen: false })
  const isCustomer = room.side === 1
  const customer = ownFields(isCustomer ? publicSelf(user) : (room.other ?? publicSelf(user)))
  let asked = -pause
  let wanted = 0

  async function show(product: number) {
    wanted = product
    const reply = await findGoods(product, { hideToast: true })
    if (reply.ok && product === wanted) panel.goods = reply.data.reshop_goods
  }

  async function latest() {
    const reply = await askMessages<PageOf<ConsultRecord>>('getLatelyConsultRecordList', {
      data: { website, shopId: room.shop, ...customer },
      hideToast: true,
    })
    return reply.ok ? { record: reply.data.list?.[0] } : undefined
  }

  /** Keeps what the customer came from, unless they have looked at something since. */
  async function keep() {
    const known = await latest()
    if (!known || (known.record && known.record.lately_time >= room.looked)) return
    const look = { latelyTime: room.looked, productId: room.goods }
    if (known.record) report('updateLatelyConsultRecord', known.record.ID, look)
    else {
      const data = { website, ...look, ...customer, shopId: room.shop }
      askMessages('addLatelyConsultRecord', { method: 'POST', data, hideToast: true })
    }
  }

  async function renew() {
    const product = (await latest())?.record?.product_id
    if (product) await show(product)
  }

  return {
    panel,
    isOffered: hasConsult(room),
    enter() {
      if (!hasConsult(room)) return
      if (!isCustomer || !room.goods) return void renew()
      show(room.goods).then(() => (panel.isOpen = Boolean(panel.goods)))
      keep()
    },
    reload() {
      if (performance.now() - asked < pause) return toast('每次请求间隔至少10秒', { duration: 2000 })
      asked = performance.now()
      renew()
    },
  }
}
