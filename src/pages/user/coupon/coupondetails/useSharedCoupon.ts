/*
 * Loads a shared coupon with its goods, their chain and whether the reader holds it, and derives
 * what the page shows and allows. The page's query names the coupon, the sharer and how the reader
 * came. One loader fills the record and sets isHeld on the way; computed values read both. Two
 * watchers each act once: one tells a buyer who comes too late, the other credits the sharer.
 * gohave runs the checks, then claims or goes straight to the goods.
 */
import { computed, reactive, ref, watch } from 'vue'
import { askCoupons, askOwn } from '@/common/market'
import { useOnce } from '@/common/useOnce'
import { useRecord } from '@/common/useRecord'
import { requireSignIn } from '@/common/requireSignIn'
import { buyer, signedIn } from '@/common/session'
import { useDirectory } from '@/common/useDirectory'
import type { CouponRecord } from '@/features/coupon/records'
import { claimCoupon } from '@/features/coupon/requests'
import { isExpired, withCoupon } from '@/features/coupon/rules'
import { findGoods } from '@/features/goods/categoryGoods'
import { findGoodsChain } from '@/features/goods/goodsChain'
import { toGoods } from '@/features/goods/openGoods'
import { bindShare } from '@/features/sharing/bindShare'
import { toast } from '@/runtime/feedback'
import { onShow, useGoOn, usePage } from '@/runtime/page'

/** Whether the user has this coupon; `undefined` when the request failed. */
async function findHolding(coupon_id: number) {
  if (!signedIn()) return false
  const reply = await askOwn(user_id =>
    askCoupons<{ is_have?: boolean }>('getUserCouponHave', { coupon_id, user_id }, 'GET', {
      retry: true,
      hideToast: true,
    }),
  )
  return reply.ok ? Boolean(reply.data.is_have) : undefined
}

/** A coupon that somebody has shared, and what its reader can do with it. */
export function useSharedCoupon() {
  const { query } = usePage()
  const id = Number.parseInt(query.id) || 0
  // A missing or unreadable number becomes 0, which stands for no sharer: nothing is looked up and
  // the view gets 0 in place of a name.
  const sharerId = Number(query.userid) || 0
  const goOn = useGoOn()
  const { isBusy, once } = useOnce()
  const { askFor, nameOf, avatarOf } = useDirectory()
  const sharer = { type: buyer, id: sharerId } as const
  const isHeld = ref<boolean>()

  const stored = useRecord(async () => {
    const reply = await askCoupons<{ recoupon?: CouponRecord }>('findCoupon', { ID: id })
    const coupon = reply.ok ? reply.data.recoupon : undefined
    // A refusal says that there is no such coupon; asking again would not change that.
    if (!coupon) return !reply.ok && reply.why !== 'refused' ? reply : { ok: true, data: undefined }
    const [found, chain, holding] = await Promise.all([
      findGoods(coupon.able_goods_id),
      findGoodsChain(coupon.able_goods_id),
      findHolding(id),
    ])
    // A failed holding request gives undefined and keeps the earlier answer. This is set before
    // the record returns, because sayIfTooLate reads isGone as soon as the coupon arrives.
    isHeld.value = holding ?? isHeld.value
    // A failed goods request fails the whole record. Goods refused for another reason stay
    // undefined and showGoods falls back on the coupon's goods id; a failed chain request merely
    // leaves isChainKnown false.
    if (!found.ok && found.why === 'failed') return found
    const goods = found.ok ? found.data.reshop_goods : undefined
    const chainid = chain.ok ? chain.data.chain?.ID : undefined
    return { ok: true, data: { coupon, goods, chainid, isChainKnown: chain.ok } }
  })
  onShow(stored.renew)
  if (sharerId) askFor([sharer])

  const coupon = computed(() => stored.value?.coupon)
  const goods = computed(() => stored.value?.goods)
  const chainid = computed(() => stored.value?.chainid?.toString())
  const isChainKnown = computed(() => Boolean(stored.value?.isChainKnown))
  const expired = computed(() => Boolean(coupon.value && isExpired(coupon.value)))
  // With 0 remaining, a holder (true) and an unknown answer (undefined) both give false; only a
  // definite false makes the coupon gone.
  const isGone = computed(() => !coupon.value?.remaining && isHeld.value === false)

  const showGoods = () =>
    toGoods(goods.value ?? { ID: coupon.value!.able_goods_id }, undefined, withCoupon(id))

  const hasFollowed = () => ['link', 'share'].includes(query.from) && signedIn()?.userType === buyer

  function sayIfTooLate() {
    if (!hasFollowed()) return
    if (isGone.value) return toast('该优惠领取次数已用完')
    if (expired.value) {
      toast('该优惠券已过期，即将跳转至商品')
      goOn(3000, showGoods)
    }
  }
  // Each showing of the page renews the record; without once, a changed coupon could bring the
  // toast and the jump again.
  watch(coupon, sayIfTooLate, { once: true })

  /** Credits the sharer with a buyer who follows their link. Without its chain that would earn them nothing. */
  function credit() {
    if (!hasFollowed() || isGone.value || expired.value) return
    bindShare({
      ...query,
      from: 'share',
      couponid: query.id,
      goodsid: String(coupon.value!.able_goods_id),
      chainid: chainid.value,
    })
  }
  // Waits for the first chain request that succeeds, even if that is a later renewal, and runs
  // credit once.
  watch(isChainKnown, credit, { once: true })

  async function claim() {
    const reply = await claimCoupon(id)
    // After a failure the coupon may be claimed all the same, with only the answer lost.
    if (reply.ok) isHeld.value = true
    else await stored.renew()
    if (!isHeld.value) return
    // The last chance to credit the sharer before the buyer leaves.
    if (!isChainKnown.value) stored.renew()
    toast('领取成功，正在跳转至商品')
    await goOn(3000, showGoods)
  }

  function gohave() {
    const share = {
      shopid: query.shopid,
      userid: query.userid,
      goodsid: goods.value?.ID,
      couponid: id,
      chainid: chainid.value,
    }
    if (!requireSignIn({ delay: 2000, query: share })) return
    if (signedIn()!.userType !== buyer) return toast('当前用户不是买家')
    // Expiry is checked before holding, so a held coupon that has expired leads nowhere. isGone is
    // false for holders, who pass on to the goods.
    if (expired.value) return toast('该优惠已过期')
    if (isGone.value) return toast('该优惠领取次数已用完')
    if (isHeld.value) return showGoods()
    once(claim)
  }

  return reactive({
    list: stored.list,
    coupon,
    goods,
    isExpired: expired,
    isGone,
    isBusy,
    sharer: computed(() => sharerId && { name: nameOf(sharer), avatar: avatarOf(sharer) }),
    action: computed(() => (expired.value ? '已过期' : isHeld.value ? '去使用' : '立即领取')),
    gohave,
  })
}
