import { setStorage, type UserRecord } from '@/common/session'
import { dialog, toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { findShop } from './shopInfo'

declare module '@/common/session' {
  interface SessionRecord {
    /** A refused shop, whose owner is about to apply again. */
    merchant_register_resubmit_temp: ShopRecord
  }
}

const approved = 3
const refused = 4

/** Whether the owner's shop is open for business; if not, the owner learns why. */
export async function isShopApproved({ audit_status, ShopID }: UserRecord) {
  if (audit_status === approved) return true
  if (audit_status === refused) await offerResubmission(ShopID)
  else toast('该账号审核中')
  return false
}

async function offerResubmission(ShopID?: number) {
  const reply = await findShop({ ID: ShopID }, { loading: '查询未通过审核原因' })
  const shop = reply.ok ? reply.data.reshop : undefined
  if (!shop) return
  const message = `该账号审核未通过。\n未通过原因：${shop.reason}。\n是否重新填写并提交？`
  if (!(await dialog({ title: '提示', message }))) return
  setStorage({ merchant_register_resubmit_temp: shop })
  open('/pages/login/merchant', { resubmit: 1 })
}
