import { buyer, owner, signedIn } from '@/common/session'
import { requireSignIn } from '@/features/account/requireSignIn'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { settings } from '@/store/settings'
import { assembleRoomId, customerService } from './roomId'

/** Asks the mall's own customer service; owners and staff ask as their shop. */
export function openPlatformChat() {
  const user = signedIn()
  if (!user?.userType) return void requireSignIn()
  const isShop = user.userType !== buyer
  const { sysShop } = settings
  if (isShop && user.shopID === sysShop) return toast('平台不能和自己聊天')

  const [id, type] = isShop ? [user.shopID, owner] : [user.uid, buyer]
  const roomid = assembleRoomId(customerService, id, type, 0, sysShop, owner, 0)
  if (!roomid) return
  open('/pages/msg/chat/chat', {
    roomid,
    roomtype: customerService,
    ocuid: `${sysShop}-${owner}-0`,
    shopid: sysShop,
  })
}
