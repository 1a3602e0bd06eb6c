import { askPoints } from '@/common/market'
import type { Reply, RequestOptions } from '@/common/request'
import { signedIn } from '@/common/session'
import type { Parameters } from '@/runtime/address'
import type { PointsSetup, SetupReview } from '../records'

/** Setups and top-ups go in the address, as all does here, and as JSON besides. */
export const sendRecord = <T>(
  path: string,
  record: Parameters,
  method: string,
  texts: Partial<RequestOptions>,
) => askPoints<T>(path, record, method, { ...texts, data: JSON.stringify(record) })

/** The points of the signed-in user's shop; a shop that has none is told from one that can't be read. */
export async function getDetail(): Promise<Reply<PointsSetup | undefined>> {
  const reply = await askPoints<{ list?: PointsSetup[] }>(
    'getIntegralList',
    { shop_id: signedIn()?.shopID, page: 1, rows: 10 },
    'GET',
    { refused: '获取详情失败', failed: '获取详情出错' },
  )
  if (!reply.ok) return reply
  const row = reply.data.list?.[0]
  return { ok: true, data: row?.integral_id ? { ...row, ID: row.integral_id } : undefined }
}

/**
 * Whether the shop's points are still at the stage that a page knows. Ask before writing: the record is written as a
 * whole, and would undo what another phone or the operator has done since.
 */
export async function isCurrent(known?: PointsSetup) {
  const now = await getDetail()
  return now.ok && now.data?.integral_status === known?.integral_status
}

/** All points that the shop has issued, top-ups included. */
export async function getShopIntegralStatics(setup: PointsSetup): Promise<Reply<number>> {
  const reply = await askPoints<{ reintegral?: { ID: number; shop_integral_number: number } }>(
    'findShopIntegralStatics',
    { shop_id: setup.shop_id },
    'GET',
    { retry: true, refused: '获取最新统计详情失败', failed: '获取最新统计详情出错' },
  )
  if (!reply.ok) return reply
  const { reintegral: total } = reply.data
  return { ok: true, data: total && total.ID > 0 ? total.shop_integral_number : setup.issue_total }
}

/** The operator's review of a setup; nothing when it was never asked for. */
export async function getExamine(setup: PointsSetup): Promise<Reply<SetupReview | undefined>> {
  const reply = await askPoints<{ list?: SetupReview[] }>(
    'getIntegralExamineList',
    { integral_id: setup.ID, page: 1, rows: 10 },
    'GET',
    { refused: '获取审核失败', failed: '获取审核出错' },
  )
  return reply.ok ? { ok: true, data: reply.data.list?.[0] } : reply
}
