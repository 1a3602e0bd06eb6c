import { askPoints } from '@/common/market'
import { storePhotos } from '@/common/photos'
import { whole } from '@/common/quantity'
import { owner, signedIn } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { type PointsSetup, type SetupReview, setupStatus } from '../records'
import { endOf, type SetupValues } from './fields'
import { isCurrent, sendRecord } from './setup'

/** Lays a setup before the operator: it may never have got there, or wait to be looked at again. */
export async function askForReview(integral_id: number, known: boolean): Promise<boolean> {
  const texts = { refused: '新增过程失败', failed: '新增过程出错' }
  const reply = known
    ? await askPoints('updateIntegralExamine', { integral_id, examine_status: 0 }, 'PUT', texts)
    : await askPoints('createIntegralExamine', { integral_id, status: 0 }, 'POST', texts)
  return reply.ok
}

/** Whether a setup was stored without reaching the operator: it has no review, or still the refusal of its last form. */
export const isUnseen = (setup: PointsSetup, review?: SetupReview) =>
  setup.integral_status === setupStatus.waiting && (!review || review.examine_status === 2)

/**
 * Stores the pictures, the setup and its review, in this order. Only all of it together is told as a success;
 * the answer says whether the setup is stored, so that it must not be sent again.
 */
export async function submitSetup(values: SetupValues, before?: PointsSetup): Promise<boolean> {
  const integral_logo = await storePhotos(values.integral_logo)
  const integral_cover = integral_logo && (await storePhotos(values.integral_cover))
  if (!integral_cover || !(await isCurrent(before))) return false

  const { shopID: shop_id, uid: shop_user_id, userType } = signedIn()!
  const record = {
    ...before,
    shop_id,
    ID: before?.ID ?? 0,
    integral_name: values.integral_name.trim(),
    integral_logo,
    issue_total: whole(values.issue_total),
    dead_line: endOf(values.dead_line),
    integral_status: setupStatus.waiting,
    remark: values.remark.trim(),
    integral_cover,
    issue_date: before?.issue_date ?? '',
  }
  const word = before ? '编辑' : '新增'
  const texts = { refused: (msg: string) => msg || `${word}失败`, failed: `${word}出错` }
  const stored = before
    ? await sendRecord<{ id?: number }>('updateIntegralNotNull', record, 'PUT', texts)
    : await sendRecord<{ id?: number }>(
        'createIntegral',
        { ...record, shop_user_id, is_manager: userType === owner },
        'POST',
        texts,
      )
  if (!stored.ok) return false
  const id = before?.ID ?? stored.data.id
  if (!id) {
    toast('没有积分配置id')
    return true
  }
  if (await askForReview(id, Boolean(before))) toast(`${word}成功`)
  return true
}

/** The record of approved points that are to be issued, or taken back. */
export const withIssue = (setup: PointsSetup, isIssued: boolean) => ({
  ...setup,
  integral_status: isIssued ? setupStatus.issued : setupStatus.approved,
  issue_date: isIssued ? new Date().toISOString() : setup.issue_date,
})
