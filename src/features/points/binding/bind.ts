import { askChains, askPoints } from '@/common/market'
import { type Reply, withReason } from '@/common/request'
import { toast } from '@/runtime/feedback'
import type { PointsRule } from '../records'
import { quantityAfter, rowOf, ruleValues, type SkuRow, whole } from './rows'

/** The goods that a shop binds, and the shop's record of it once there is one. */
export interface BoundGoods {
  goods_id: number
  integral_goods_id?: number
  /** 0 waits for its review. */
  integral_goods_status?: number
  integral_goods_reason?: string
  integral_goods_created_at?: string
  /** The item's own: 2 is approved. */
  status?: number
}

/** Whether anybody has bound an item; nothing when that can't be known. */
export async function isBound(goods_id: number) {
  const reply = await askPoints<{ reintegral?: object }>('getIsIntegralGoods', { goods_id }, 'GET', {})
  return reply.ok ? Boolean(reply.data.reintegral) : undefined
}

/** Makes the shop's record of an item, or renews it. */
export async function bindGoods(goods: BoundGoods, shop_id: number): Promise<boolean> {
  const { goods_id, integral_goods_id: ID } = goods
  if (!ID) {
    const made = await askChains<{ ID?: number }>(
      'createIntegralGoods',
      { shop_id, goods_id, status: 1, is_off: 0 },
      'POST',
      { isNew: true, done: '添加商品成功', refused: withReason('添加商品失败'), failed: '添加商品失败' },
    )
    if (made.ok) goods.integral_goods_id = made.data.ID
    return made.ok
  }
  if (goods.status !== 2) return true
  const { integral_goods_reason: reason, integral_goods_created_at: CreatedAt } = goods
  const renewed = await askChains(
    'updateIntegralGoodsNotNull',
    { ID, shop_id, goods_id, status: 1, reason, CreatedAt },
    'PUT',
    { refused: withReason('更新商品失败'), failed: '更新商品出错' },
  )
  return renewed.ok
}

type Wished = ReturnType<typeof ruleValues> & Pick<PointsRule, 'bind_number'>
const isWished = (rule: PointsRule, wished: Wished) =>
  Object.entries(wished).every(([name, value]) => Number(rule[name as keyof Wished]) === value)

async function saveRow(row: SkuRow, shop_id: number): Promise<Reply<PointsRule>> {
  const { sku, rule } = row
  const quiet = { isNew: true, hideToast: true }
  if (!rule) {
    const bind_number = whole(row.bind_number)
    const made = { shop_id, goods_id: sku.goodsID, sku_id: sku.ID, status: 1, is_off: 0 }
    const values = { ...ruleValues(row), bind_number }
    const reply = await askChains<PointsRule>(
      'createIntegralSku',
      { ...made, ...values, remaining: bind_number },
      'POST',
      quiet,
    )
    if (!reply.ok || isWished(reply.data, values)) return reply
    // An earlier try has made it, and its answer was lost.
    const more = bind_number - reply.data.remaining
    const change = { is_add: more > 0, change_number: String(Math.abs(more)) }
    return saveRow({ ...row, ...change, rule: reply.data }, shop_id)
  }
  const { created_at: CreatedAt, ...known } = rule
  const remaining = quantityAfter(row)
  return askChains<PointsRule>(
    'updateIntegralSku',
    {
      ...known,
      ...ruleValues(row),
      CreatedAt,
      status: 1,
      remaining,
      change_number: remaining - rule.remaining,
    },
    'PUT',
    quiet,
  )
}

/** Saves the ticked rows side by side. One that is saved is ticked no more; the others stay as they were typed. */
export async function saveRows(rows: SkuRow[], shop_id: number): Promise<boolean> {
  const chosen = rows.filter(({ checked }) => checked)
  const replies = await Promise.all(chosen.map(row => saveRow(row, shop_id)))
  const lost = replies.filter(reply => !reply.ok)
  const isNew = chosen.some(({ rule }) => !rule)
  chosen.forEach((row, index) => {
    const reply = replies[index]
    if (reply.ok) Object.assign(row, rowOf(row.sku, reply.data), { checked: false })
  })
  const name = isNew ? '添加规格' : '更新规格'
  const why = lost.find(({ msg }) => msg)?.msg ?? ''
  toast(lost.length ? withReason(`${name}结束，失败${lost.length}个`)(why) : `${name}成功`)
  return !lost.length
}
