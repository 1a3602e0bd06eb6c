import { asShop, self } from '@/common/messaging'
import { requireSignIn } from '@/common/requireSignIn'
import { buyer, currentUser } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { openChat } from './openChat'

interface Consulted {
  shopId?: number
  /** The item that the buyer looks at. */
  goodsId?: number
}

/** A buyer talks to a shop. `signIn` is how the page around it signs a guest in. */
export function openShopChat({ shopId, goodsId }: Consulted, signIn: () => void = requireSignIn) {
  if (!shopId) return toast(goodsId ? '该商品无店铺id' : '没有店铺id')
  const user = currentUser()
  if (!user?.userType) return signIn()
  if (user.userType !== buyer) return toast('当前用户不是买家')

  openChat(self(user), asShop(shopId), {
    shopid: shopId,
    ...(goodsId && { from: 'good', goodid: goodsId, browsetime: Math.floor(Date.now() / 1000) }),
  })
}
