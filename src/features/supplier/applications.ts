import { apiaxios, type Reply } from '@/common/request'
import { signedIn } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { supplyStates } from './states'

/** A buyer's wish to supply goods to a shop, with what the lists tell of either side. */
export interface SupplyApplication {
  ID: number
  user_id: number
  ShopID: number
  /** See `supplyStates`. */
  status: string
  reason: string
  CreatedAt: string
  name?: string
  head_img?: string
  nickname?: string
  avatar?: string
}

/** One application; `undefined` for users who have no part in it. */
export async function findApplication(ID: string): Promise<Reply<SupplyApplication | undefined>> {
  const reply = await apiaxios<{ renot?: SupplyApplication }>({
    url: '/apply_store/findApplyStore',
    data: { ID },
    hideToast: true,
  })
  if (!reply.ok && reply.why !== 'refused') return reply
  return { ok: true, data: reply.ok ? reply.data.renot : undefined }
}

/** A buyer asks a shop, or asks again where it has refused: then the application has an `ID`. */
export async function applyTo(shop: { ShopID: number; ID?: number; name?: string }): Promise<Reply<unknown>> {
  const { ShopID, ID, name } = shop
  const { uid: user_id, userInfo } = signedIn()!
  if (!ID && !userInfo.mobile) {
    const msg = '请完成手机号绑定验证后再次申请'
    toast(msg)
    return { ok: false, why: 'refused', msg }
  }
  const reply = await apiaxios({
    url: ID ? '/apply_store/updateApplyStore' : '/apply_store/createApplyStore',
    method: ID ? 'PUT' : 'POST',
    data: JSON.stringify({ ID, user_id, ShopID, status: supplyStates.asked }),
    // An application that was refused once more is no repeat of the one before.
    idempotent: Boolean(ID),
    loading: true,
  })
  if (reply.ok) toast(`${name ?? ''}店铺供应商申请已提交`, { duration: 3000 })
  return reply
}

/** The owner of the shop answers. */
export const answer = (application: SupplyApplication, status: string, reason = application.reason) =>
  apiaxios({
    url: '/apply_store/updateApplyStore',
    method: 'PUT',
    data: {
      ID: application.ID,
      user_id: application.user_id,
      ShopID: application.ShopID,
      CreatedAt: application.CreatedAt,
      status,
      reason,
    },
    idempotent: true,
    loading: true,
  })
