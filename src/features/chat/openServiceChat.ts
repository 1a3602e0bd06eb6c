import { buyer, owner, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { toast } from '@/runtime/feedback'
import { openChat } from './openChat'

interface Consulted {
  shopId?: number
  goodsId: number
}

/** A buyer asks a shop about its goods. `signIn` is how the page around it signs a guest in. */
export function openServiceChat({ shopId, goodsId }: Consulted, signIn: () => void = requireSignIn) {
  if (!shopId) return toast('该商品无店铺id')
  const user = signedIn()
  if (!user?.userType) return signIn()
  if (user.userType !== buyer) return toast('当前用户不是买家')

  openChat([user.uid, buyer, 0], [shopId, owner, 0], shopId, {
    from: 'good',
    goodid: goodsId,
    browsetime: Math.floor(Date.now() / 1000),
  })
}
