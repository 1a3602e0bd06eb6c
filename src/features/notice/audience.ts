import type { Reply } from '@/common/request'
import { buyer, signedIn } from '@/common/session'
import { findcollection } from '@/features/shop/follows'
import { followers, members, shopPage } from './records'

/** Which of a shop's notices are for the reader, who may be a guest. */
export async function audiencesAt(shop_id: number): Promise<Reply<string[]>> {
  const user = signedIn()
  if (user?.userType !== buyer) return { ok: true, data: [shopPage] }
  const reply = await findcollection({ user_id: user.uid, shop_id })
  if (!reply.ok) return reply
  const own = [reply.data.look && followers, user.shopID === shop_id && members, shopPage]
  return { ok: true, data: own.filter(audience => typeof audience === 'string') }
}
