import { reactive, type Ref, ref, shallowRef } from 'vue'
import { askCoupons } from '@/common/market'
import { buyer, gsg, signedIn, ssg } from '@/common/session'
import type { GoodsRecord } from '@/features/goods/records'
import type { Specification } from './useSpecification'

interface RedPacket {
  ID: number
  Amount: number
  Name?: string
  Cover?: string
}

interface RedQuota {
  ID: number
  available_denominations: number
}

/** Whether this buyer is the one who registered last on this phone and has had no red packet yet. */
const isNewBuyer = (uid: number) => Boolean(gsg('isnew')) && gsg('uid') === uid

/** The red packet of an item, what the buyer has of it, and how much of that a specification takes. */
export function useRedPacket(goods: Ref<GoodsRecord | undefined>, specification: Specification) {
  const packet = shallowRef<RedPacket>()
  const own = shallowRef<{ balance: number }>()
  const quota = shallowRef<RedQuota>()
  /** A new buyer is shown the packet that they have just been given. */
  const isNew = ref(false)

  async function loadPacket() {
    const found = await askCoupons<{ res?: RedPacket }>('getCouponByGoodsID', { goods_id: goods.value!.ID })
    packet.value = found.ok && found.data.res?.ID ? found.data.res : undefined
    const user = signedIn()
    if (!packet.value || user?.userType !== buyer) return
    const { ID: coupon_id, Amount: balance } = packet.value
    const whose = { user_id: user.uid, coupon_id }
    if (isNewBuyer(user.uid)) {
      const bound = await askCoupons('createCouponProcess', { ...whose, balance }, 'POST')
      isNew.value = bound.ok
      if (bound.ok) ssg({ isnew: false })
    }
    const held = await askCoupons<{ goods_coupon?: { balance: number } }>('getUserCoupon', whose)
    if (held.ok) own.value = held.data.goods_coupon
  }

  async function loadQuota() {
    const sku_id = specification.chosen?.ID
    if (!sku_id) return
    const reply = await askCoupons<{ list?: RedQuota[] }>('getCouponSkuList', { IsLine: false, sku_id })
    // The buyer may have chosen another specification meanwhile.
    if (reply.ok && specification.chosen?.ID === sku_id) quota.value = reply.data.list?.[0]
  }

  return reactive({
    packet,
    own,
    quota,
    isNew,
    load: () => Promise.all([loadPacket(), loadQuota()]),
    /** For a specification that has just been chosen. */
    renewQuota() {
      quota.value = undefined
      return loadQuota()
    },
  })
}
