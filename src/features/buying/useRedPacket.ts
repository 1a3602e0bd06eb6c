import { computed, reactive, type Ref, ref } from 'vue'
import { askCoupons, askOwn } from '@/common/market'
import type { Reply } from '@/common/request'
import { gsg, ssg } from '@/common/session'
import { useAnswer } from '@/common/useAnswer'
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

const findHeld = (user_id: number, coupon_id: number) =>
  askCoupons<{ goods_coupon?: { balance: number } }>('getUserCoupon', { user_id, coupon_id })

/** The red packet of an item, what the buyer has of it, and how much of that a specification takes. */
export function useRedPacket(goods: Ref<GoodsRecord | undefined>, specification: Specification) {
  /** A new buyer is shown the packet that they have just been given, before they go on buying. */
  const isNew = ref(false)

  const packet = useAnswer(
    () => askCoupons<{ res?: RedPacket }>('getCouponByGoodsID', { goods_id: goods.value!.ID }),
    ({ res }) => (res?.ID ? res : undefined),
  )
  const own = useAnswer(
    () => askOwn(findOwn),
    ({ goods_coupon }) => goods_coupon,
  )
  const quota = useAnswer(
    async (): Promise<Reply<{ list?: RedQuota[] }>> => {
      const sku_id = specification.chosen?.ID
      return sku_id ? askCoupons('getCouponSkuList', { IsLine: false, sku_id }) : { ok: true, data: {} }
    },
    ({ list }) => list?.[0],
  )

  /** The service gives a packet as often as it is asked to, so a request without an answer is checked first. */
  async function give(user_id: number): Promise<Reply<unknown>> {
    const { ID: coupon_id, Amount: balance } = packet.value!
    const requested = gsg('requestedPacket')
    if (requested) {
      const held = await findHeld(user_id, requested)
      if (!held.ok && held.why !== 'refused') return held
      if (held.ok && held.data.goods_coupon?.balance) return finish(requested === coupon_id)
    }
    ssg({ requestedPacket: coupon_id })
    // A purchase may wait for it, but it is no part of that: without it, the next one would repeat the order.
    const bound = await askCoupons('createCouponProcess', { user_id, coupon_id, balance }, 'POST', {
      hideToast: true,
      followUp: true,
    })
    return bound.ok || bound.why === 'refused' ? finish(bound.ok) : bound
  }

  function finish(isGiven: boolean): Reply<unknown> {
    isNew.value = isGiven
    ssg({ isnew: false, requestedPacket: 0 })
    return { ok: true, data: {} }
  }

  /** The page may be shown again while the packet is on its way. */
  let giving: Promise<Reply<unknown>> | undefined

  async function findOwn(user_id: number): ReturnType<typeof findHeld> {
    if (isNewBuyer(user_id)) {
      const given = await (giving ??= give(user_id).finally(() => (giving = undefined)))
      if (!given.ok) return given
    }
    return findHeld(user_id, packet.value!.ID)
  }

  return reactive({
    packet: computed(() => packet.value),
    /** Nothing is left of a packet that has ended. */
    own: computed(() => packet.value && own.value),
    quota: computed(() => quota.value),
    isNew,
    isLost: computed(() => [packet, own, quota].some(({ isLost }) => isLost)),
    async load() {
      await Promise.all([quota.renew(), packet.renew().then(() => packet.value && own.renew())])
    },
    async settle() {
      await Promise.all([quota.settle(), packet.settle().then(() => packet.value && own.settle())])
    },
    /** For a specification that has just been chosen. */
    renewQuota() {
      quota.clear()
      return quota.renew()
    },
  })
}
