import { buyer, owner, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import { openChat } from './openChat'

/** Asks the mall's own customer service; owners and staff ask as their shop. */
export function openPlatformChat() {
  const user = signedIn()
  if (!user?.userType) return void requireSignIn()
  const isShop = user.userType !== buyer
  const { sysShop } = settings
  if (isShop && user.shopID === sysShop) return toast('平台不能和自己聊天')

  openChat(isShop ? [user.shopID, owner, 0] : [user.uid, buyer, 0], [sysShop, owner, 0], sysShop)
}
