import { askMarket, askPoints } from '@/common/market'
import { withReason } from '@/common/request'
import type { PageOf } from '@/common/usePagedList'
import { approved } from '@/features/goods/records'
import { toast } from '@/runtime/feedback'
import type { PointsRule } from '../records'
import { quantityAfter, rowOf, ruleValues, type SkuRow } from './rows'

/** The goods that a shop binds, and the shop's record of it once there is one. */
export interface BoundGoods {
  goods_id: number
  integral_goods_id?: number
  /** 0 waits for its review. */
  integral_goods_status?: number
  integral_goods_reason?: string
  integral_goods_created_at?: string
  /** The item's own: see `approved`. */
  status?: number
}

/** Whether anybody has bound an item; nothing when that can't be known. */
export async function isBound(goods_id: number) {
  const reply = await askPoints<{ reintegral?: object }>('getIsIntegralGoods', { goods_id }, 'GET', {})
  return reply.ok ? Boolean(reply.data.reintegral) : undefined
}

/** The shop's own record of an item, in a list that is empty when there is none. Says nothing itself. */
export const findBound = (goods_id: number, shop_id: number) =>
  askMarket<PageOf<BoundGoods>>('getIntegralGoodsList', { shop_id, goods_id, page: 1, rows: 10 }, 'GET', {
    hideToast: true,
    refused: '增加前查询商品是否配置过失败',
    failed: '增加前查询商品是否配置过出错',
  })

/** Makes the shop's record of an item. The service makes another one each time, so ask `findBound` first. */
export const addGoods = (goods_id: number, shop_id: number) =>
  askMarket('createIntegralGoods', { shop_id, goods_id, status: 1, is_off: 0 }, 'POST', {
    done: '添加商品成功',
    refused: withReason('添加商品失败'),
    failed: '添加商品失败',
  })

/** Rewrites the shop's record of an item that is bound already. */
export async function renewGoods(goods: BoundGoods, shop_id: number): Promise<boolean> {
  const { goods_id, integral_goods_id: ID } = goods
  if (!ID || goods.status !== approved) return true
  const { integral_goods_reason: reason, integral_goods_created_at: CreatedAt } = goods
  const renewed = await askMarket(
    'updateIntegralGoodsNotNull',
    { ID, shop_id, goods_id, status: 1, reason, CreatedAt },
    'PUT',
    { refused: withReason('更新商品失败'), failed: '更新商品出错' },
  )
  return renewed.ok
}

export const findRules = (goods_id: number, shop_id: number) =>
  askPoints<{ list?: PointsRule[] }>('getIntegralSkuList', { goods_id, shop_id })

function saveRow(row: SkuRow, shop_id: number) {
  const { sku, rule } = row
  const remaining = quantityAfter(row)
  if (!rule) {
    const made = { shop_id, goods_id: sku.goodsID, sku_id: sku.ID, status: 1, is_off: 0 }
    const values = { ...ruleValues(row), bind_number: remaining, remaining }
    return askMarket('createIntegralSku', { ...made, ...values }, 'POST')
  }
  const { created_at: CreatedAt, ...known } = rule
  return askMarket(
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
  )
}

/** After a save that was not all done: the next one goes on from what is stored. */
async function takeUp(rows: SkuRow[], isSaved: boolean[], shop_id: number) {
  const found = await findRules(rows[0].sku.goodsID, shop_id)
  if (!found.ok) return
  rows.forEach((row, index) => {
    const rule = found.data.list?.find(({ sku_id }) => sku_id === row.sku.ID)
    if (isSaved[index]) return Object.assign(row, rowOf(row.sku, rule), { checked: false })
    const more = rule && quantityAfter(row) - rule.remaining
    if (more !== undefined)
      Object.assign(row, { rule, is_add: more > 0, change_number: String(Math.abs(more)) })
  })
}

/** Saves the ticked rows side by side. One that is saved is ticked no more; the others stay as they were typed. */
export async function saveRows(rows: SkuRow[], shop_id: number): Promise<boolean> {
  const chosen = rows.filter(({ checked }) => checked)
  const name = chosen.some(({ rule }) => !rule) ? '添加规格' : '更新规格'
  const replies = await Promise.all(chosen.map(row => saveRow(row, shop_id)))
  const lost = replies.filter(reply => !reply.ok)
  const why = lost.find(({ msg }) => msg)?.msg ?? ''
  toast(lost.length ? withReason(`${name}结束，失败${lost.length}个`)(why) : `${name}成功`)
  if (lost.length)
    await takeUp(
      chosen,
      replies.map(({ ok }) => ok),
      shop_id,
    )
  return !lost.length
}
