import { asShop, publicSelf } from '@/common/messaging'
import { requireSignIn } from '@/common/requireSignIn'
import { buyer, currentUser } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import { openChat } from './openChat'

/** Asks the mall's own customer service; owners and staff ask as their shop. */
export function openPlatformChat() {
  const user = currentUser()
  if (!user?.userType) return void requireSignIn()
  const { sysShop } = settings
  if (user.userType !== buyer && user.shopID === sysShop) return toast('平台不能和自己聊天')

  openChat(publicSelf(user), asShop(sysShop), { shopid: sysShop })
}
