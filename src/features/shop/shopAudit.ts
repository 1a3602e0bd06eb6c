import { setStorage, type ShopRecord, type UserRecord } from '@/common/session'
import { dialog, toast } from '@/runtime/feedback'
import { back, open } from '@/runtime/page'
import { stack, stayingHere } from '@/runtime/stack'
import { findShop } from './shopInfo'

/** Somebody who has registered a shop that is not open yet. */
export interface Applicant extends Pick<ShopRecord, 'ID' | 'usernames' | 'mobile' | 'reason' | 'store_type'> {
  /** Lets them fill in this one application, and do nothing else. */
  token: string
}

declare module '@/common/session' {
  interface SessionRecord {
    /** Whose application was refused or never finished, and who is about to send it. */
    merchant_register_resubmit_temp: Applicant
  }
}

export const applicationPage = '/pages/login/merchant'

const unfinished = 0
const approved = 3
const refused = 4
const underReview = '该账号审核中'

/** Whether the owner's shop is open for business; if not, the owner learns why. `token` is that of the sign-in. */
export async function isShopApproved(user: UserRecord, token: string) {
  const { audit_status } = user
  if (audit_status === approved) return true
  if (audit_status === refused || audit_status === unfinished) await offerResubmission(user, token)
  else toast(underReview)
  return false
}

async function offerResubmission({ ShopID, userName, audit_status }: UserRecord, token: string) {
  const isHere = stayingHere()
  const reply = await findShop(
    { ID: ShopID, is_admin: true },
    { loading: '查询未通过审核原因', header: { 'x-token': token } },
  )
  const shop = reply.ok ? reply.data.reshop : undefined
  if (!shop || !isHere()) return
  const { ID, usernames = userName, mobile, reason, store_type } = shop
  // An application that was handed in names the type of shop.
  if (audit_status !== refused && store_type) return toast(underReview)
  const message =
    audit_status === refused
      ? `该账号审核未通过。\n未通过原因：${reason || '暂无原因'}。\n是否重新填写并提交？`
      : '该账号的入驻申请还没有提交。\n是否继续填写？'
  if (!(await dialog({ title: '提示', message }))) return
  setStorage({ merchant_register_resubmit_temp: { ID, usernames, mobile, reason, store_type, token } })
  // Whose time ran out with the form half filled goes on with that one.
  if (stack.at(-2)?.path === applicationPage) back()
  else open(applicationPage, { resubmit: 1 })
}
