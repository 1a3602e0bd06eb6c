import { computed, reactive, type Ref, ref, shallowRef, watch } from 'vue'
import { askCoupons, askPoints } from '@/common/market'
import { buyer, signedIn } from '@/common/session'
import {
  fittingCoupon,
  type GoodsCoupon,
  type Holding,
  type OfferedCoupon,
  withHolding,
} from '@/features/coupon/goodsCoupons'
import { claimCoupon } from '@/features/coupon/requests'
import { quote } from '@/features/goods/quote'
import { toast } from '@/runtime/feedback'
import type { GoodsRecord } from '@/features/goods/records'
import type { GoodsPageHost } from './hosts'
import { useRedPacket } from './useRedPacket'
import type { Specification } from './useSpecification'

/** How far points pay for a specification, and what buying it gives back. */
interface PointsRule {
  sku_id: number
  integral_id: number
  integral_logo: string
  max_value: number
  remaining: number
  IntegralRes?: number
  rebate?: number
  dead_line?: string
}

/** What makes a choice cheaper: coupons, points and the red packet of an item. */
export function useDiscounts(
  goods: Ref<GoodsRecord | undefined>,
  shopId: Ref<number | undefined>,
  specification: Specification,
  host: GoodsPageHost,
  /** The coupon that the buyer has come to use. It pays until they choose otherwise. */
  meantCoupon?: number,
) {
  const offered = shallowRef<OfferedCoupon[]>([])
  const holdings = shallowRef<Holding[]>([])
  const coupons = computed(() => offered.value.map(coupon => withHolding(coupon, holdings.value)))
  const couponId = ref<number>()
  const rules = shallowRef<PointsRule[]>([])
  const ownPoints = ref(0)
  const points = ref(0)
  const red = useRedPacket(goods, specification)

  const ruleOf = (sku?: number) => rules.value.find(({ sku_id }) => sku_id === sku)
  const rule = computed(() => {
    const [found, sku] = [ruleOf(specification.chosen?.ID), specification.chosen]
    return found && sku && { ...found, remaining: Math.min(found.remaining, sku.Stock) }
  })

  const choice = computed(() => ({
    sku: specification.chosen ?? { price: goods.value?.marketPrice ?? 0 },
    quantity: specification.quantity,
    freight: goods.value?.freight,
    coupon: coupons.value.find(({ ID }) => ID === couponId.value),
    points: points.value,
    ownPoints: ownPoints.value,
    pointsRule: rule.value,
    redQuota: red.quota,
    redPacket: red.own,
  }))
  const price = computed(() => quote(choice.value))

  async function loadCoupons() {
    const where = { shop_id: shopId.value, able_goods_id: goods.value!.ID }
    const user = signedIn()
    const [all, own] = await Promise.all([
      askCoupons<{ list?: OfferedCoupon[] }>('getCouponProcessLists', where),
      user?.userType === buyer
        ? askCoupons<{ goods_coupon?: Holding[] }>('getUserGoodsCoupon', { user_id: user.uid, ...where })
        : undefined,
    ])
    if (all.ok) offered.value = all.data.list ?? []
    if (!own) holdings.value = []
    else if (own.ok) holdings.value = own.data.goods_coupon ?? []
    keepUsable()
  }

  async function loadPoints() {
    const user = signedIn()
    const shop = { shop_id: shopId.value }
    const isBuyer = user?.userType === buyer
    const [all, own] = await Promise.all([
      askPoints<{ list?: PointsRule[] }>('getIntegralSkus', {
        goods_id: goods.value!.ID,
        ...shop,
        user_id: isBuyer && host.redPackets ? user.uid : undefined,
      }),
      isBuyer ? askPoints<{ list?: number }>('getUserIntegral', { user_id: user.uid, ...shop }) : undefined,
    ])
    if (all.ok) rules.value = all.data.list ?? []
    if (!own) ownPoints.value = 0
    else if (own.ok) ownPoints.value = Number(own.data.list) || 0
  }

  const load = () => Promise.all([loadCoupons(), loadPoints(), host.redPackets && red.load()])

  /** A coupon that no longer fits gives way to one that does. */
  function keepUsable() {
    couponId.value = fittingCoupon(coupons.value, price.value.goods, couponId.value, meantCoupon)?.ID
  }
  /** Without an id, no coupon. */
  function useCoupon(id?: number) {
    couponId.value = id
    meantCoupon = undefined
  }

  watch(
    () => specification.chosen?.ID,
    () => {
      couponId.value = undefined
      keepUsable()
      points.value = 0
      if (host.redPackets) red.renewQuota()
    },
  )
  watch(() => price.value.goods, keepUsable, { flush: 'sync' })

  /** With points no more pieces can be had than they pay for. */
  function usePoints(count: number) {
    points.value = count
    if (count && rule.value) specification.quantity = Math.min(specification.quantity, rule.value.remaining)
  }

  async function claim(coupon: GoodsCoupon) {
    const reply = await claimCoupon(coupon.ID)
    // The coupon has changed since it was shown, so the list is read again.
    if (!reply.ok) return loadCoupons()
    const held: Holding = {
      coupon_id: coupon.ID,
      coupon_process_id: reply.data.ID,
      activate_number: 0,
      activation_number: coupon.activation_number,
      expanded_amount: coupon.mix_denomination ?? 0,
      status: 0,
    }
    holdings.value = [...holdings.value.filter(({ coupon_id }) => coupon_id !== coupon.ID), held]
    toast('领取成功')
  }

  /** The order has been made with it; nothing waits for the answer. */
  function markUsed({ ID, held }: GoodsCoupon) {
    if (!held) return
    askCoupons(
      'updateCouponProcessStatus',
      {
        ID: held.coupon_process_id,
        coupon_id: ID,
        status: 1,
        user_id: signedIn()?.uid,
        StatusIsNotNull: true,
      },
      'PUT',
    )
  }

  return reactive({
    coupons,
    couponId,
    useCoupon,
    rules,
    rule,
    ruleOf,
    ownPoints,
    explainsPoints: host.explainsPoints,
    points,
    usePoints,
    red,
    choice,
    price,
    load,
    claim,
    markUsed,
  })
}

export type Discounts = ReturnType<typeof useDiscounts>
