import { reactive, ref } from 'vue'
import { signedIn } from '@/common/session'
import { findGoodsChain } from '@/features/goods/goodsChain'
import { type ShareEntry, weChatEntries } from '@/features/sharing/shareEntries'
import { toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import { couponLink } from './rules'

interface SharedCoupon {
  id: number
  goods: number
  picture?: string
}

/** Shares a coupon that the buyer holds: who comes by the link is credited to them, and to the chain of its item. */
export function useCouponSharing() {
  const isOpen = ref(false)
  const entries = ref<ShareEntry[]>([])

  let latest: SharedCoupon | undefined

  /** Only the coupon that was tapped last is shared, and only while its holder is still there. */
  async function share(coupon: SharedCoupon, delay = 0) {
    latest = coupon
    const isHere = stayingHere()
    const { id, goods, picture } = coupon
    const [found] = await Promise.all([findGoodsChain(goods), wait(delay)])
    if (coupon !== latest || !isHere()) return
    if (!found.ok) return toast('获取分享信息失败，请重试')
    const { uid, userInfo } = signedIn()!
    const link = couponLink(id, {
      shopid: userInfo.shop_id || settings.fallbackShop,
      userid: uid,
      sharephone: userInfo.mobile,
      chainid: found.data.chain?.ID,
      from: 'share',
    })
    // Browsers open the phone's share menu only right after a tap, so the link must be ready before.
    entries.value = weChatEntries({
      href: link,
      title: `${settings.appName}-领取商品优惠券`,
      summary: `${userInfo.nickname ?? ''}邀请您领取优惠券`,
      imageUrl: picture,
    })
    isOpen.value = true
  }
  return reactive({ isOpen, entries, share })
}
