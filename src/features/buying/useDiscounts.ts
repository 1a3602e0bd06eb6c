import { computed, reactive, type Ref, ref, watch } from 'vue'
import { askCoupons, askOwn, askPoints } from '@/common/market'
import { buyer, signedIn } from '@/common/session'
import { useAnswer } from '@/common/useAnswer'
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
  const where = () => ({ shop_id: shopId.value, able_goods_id: goods.value!.ID })
  const offered = useAnswer(
    () => askCoupons<{ list?: OfferedCoupon[] }>('getCouponProcessLists', where()),
    ({ list }) => list ?? [],
  )
  const holdings = useAnswer(
    () =>
      askOwn(user_id =>
        askCoupons<{ goods_coupon?: Holding[] }>('getUserGoodsCoupon', { user_id, ...where() }),
      ),
    ({ goods_coupon }) => goods_coupon ?? [],
  )
  const coupons = computed(() =>
    (offered.value ?? []).map(coupon => withHolding(coupon, holdings.value ?? [])),
  )
  /** The coupon that the buyer has chosen. Who types another quantity may pass some that it doesn't fit. */
  const wishedCoupon = ref<number>()
  const meant = ref(meantCoupon)

  const bound = useAnswer(
    () => {
      const user = signedIn()
      return askPoints<{ list?: PointsRule[] }>('getIntegralSkus', {
        goods_id: goods.value!.ID,
        shop_id: shopId.value,
        user_id: user?.userType === buyer && host.redPackets ? user.uid : undefined,
      })
    },
    ({ list }) => list ?? [],
  )
  /** Without pieces left a specification sells like any other. */
  const rules = computed(() => (bound.value ?? []).filter(({ remaining }) => remaining > 0))
  const balance = useAnswer(
    () =>
      askOwn(user_id => askPoints<{ list?: number }>('getUserIntegral', { user_id, shop_id: shopId.value })),
    ({ list }) => Number(list) || 0,
  )
  const points = ref(0)
  const red = useRedPacket(goods, specification)

  const ruleOf = (sku?: number) => rules.value.find(({ sku_id }) => sku_id === sku)
  const rule = computed(() => {
    const [found, sku] = [ruleOf(specification.chosen?.ID), specification.chosen]
    return found && sku && { ...found, remaining: Math.min(found.remaining, sku.Stock) }
  })

  const sku = computed(() => specification.chosen ?? { price: goods.value?.marketPrice ?? 0 })
  const coupon = computed(() =>
    fittingCoupon(coupons.value, sku.value.price * specification.quantity, wishedCoupon.value, meant.value),
  )
  const choice = computed(() => ({
    sku: sku.value,
    quantity: specification.quantity,
    freight: goods.value?.freight,
    coupon: coupon.value,
    points: points.value,
    ownPoints: balance.value,
    pointsRule: rule.value,
    redQuota: red.quota,
    redPacket: red.own,
  }))
  const price = computed(() => quote(choice.value))

  const answers = [offered, holdings, bound, balance]
  const load = () => Promise.all([...answers.map(({ renew }) => renew()), host.redPackets && red.load()])
  /** Waits for whatever could still make the choice cheaper. */
  const settle = () =>
    Promise.all([...answers.map(answer => answer.settle()), host.redPackets && red.settle()])

  /** Some of them may exist, but are not known. */
  const isLost = computed(() => answers.some(({ isLost }) => isLost) || red.isLost)

  /** Without an id, no coupon. */
  function useCoupon(id?: number) {
    wishedCoupon.value = id
    meant.value = undefined
  }

  watch(
    () => specification.chosen?.ID,
    () => {
      wishedCoupon.value = undefined
      points.value = 0
      if (host.redPackets) red.renewQuota()
    },
  )

  /** With points no more pieces can be had than they pay for. */
  function usePoints(count: number) {
    points.value = count
    if (count && rule.value) specification.quantity = Math.min(specification.quantity, rule.value.remaining)
  }

  function hold(changed: Holding) {
    const others = (holdings.value ?? []).filter(({ coupon_id }) => coupon_id !== changed.coupon_id)
    holdings.value = [...others, changed]
  }

  async function claim(coupon: GoodsCoupon) {
    const reply = await claimCoupon(coupon.ID)
    // The coupon has changed since it was shown, so the list is read again.
    if (!reply.ok) return Promise.all([offered.renew(), holdings.renew()])
    const held: Holding = {
      coupon_id: coupon.ID,
      coupon_process_id: reply.data.ID,
      activate_number: 0,
      activation_number: coupon.activation_number,
      expanded_amount: coupon.mix_denomination ?? 0,
      status: 0,
    }
    hold(held)
    toast('领取成功')
  }

  /** What an order has been made with is spent; nothing waits for the mall's answer. */
  function spend(coupon?: GoodsCoupon) {
    wishedCoupon.value = undefined
    points.value = 0
    if (!coupon?.held) return
    hold({ ...coupon.held, status: 1 })
    askCoupons(
      'updateCouponProcessStatus',
      {
        ID: coupon.held.coupon_process_id,
        coupon_id: coupon.ID,
        status: 1,
        user_id: signedIn()?.uid,
        StatusIsNotNull: true,
      },
      'PUT',
      { idempotent: true, hideToast: true },
    )
  }

  return reactive({
    coupons,
    couponId: computed(() => coupon.value?.ID),
    useCoupon,
    rules,
    rule,
    ruleOf,
    /** Absent until they are known. */
    ownPoints: computed(() => balance.value),
    explainsPoints: host.explainsPoints,
    points,
    usePoints,
    red,
    choice,
    price,
    load,
    settle,
    isLost,
    claim,
    spend,
  })
}

export type Discounts = ReturnType<typeof useDiscounts>
