import { readWhole, whole } from '@/common/quantity'
import type { SkuRecord } from '@/features/goods/records'
import type { PointsRule } from '../records'

/** A specification in the form, with what is typed; one with a `rule` is bound already. */
export interface SkuRow {
  sku: SkuRecord
  rule?: PointsRule
  checked: boolean
  /** How many pieces to sell with points. */
  bind_number: string
  /** Whether `change_number` is added or taken off. Orders change the bound quantity too, so it can't be typed whole. */
  is_add: boolean
  change_number: string
  rebate: string
  sign_integral_number: string
  watch_time: string
  max_value: string
}

export function rowOf(sku: SkuRecord, rule?: PointsRule): SkuRow {
  return {
    sku,
    rule,
    checked: Boolean(rule),
    bind_number: String(rule?.bind_number ?? 0),
    is_add: true,
    change_number: '0',
    rebate: String(rule?.rebate ?? 0),
    sign_integral_number: String(rule?.sign_integral_number ?? 0),
    watch_time: String(rule?.watch_time ?? 10),
    max_value: String(rule?.max_value ?? 0),
  }
}

/** The pieces that points will be good for: never more than there are, never less than none. */
export function quantityAfter(row: SkuRow): number {
  const { sku, rule, is_add } = row
  if (!rule) return whole(row.bind_number)
  const change = whole(row.change_number)
  return Math.max(0, Math.min(sku.Stock, rule.remaining + (is_add ? change : -change)))
}

/** Writes numbers where something else was typed, and no more than the stock allows. */
export function tidy(row: SkuRow) {
  const { rule, sku } = row
  row.bind_number = String(Math.min(whole(row.bind_number), sku.Stock))
  if (rule)
    row.change_number = String(
      Math.min(whole(row.change_number), Math.abs(quantityAfter(row) - rule.remaining)),
    )
  for (const name of ['rebate', 'sign_integral_number', 'watch_time', 'max_value'] as const)
    row[name] = String(whole(row[name]))
}

const ticked = (rows: SkuRow[]) => rows.filter(({ checked }) => checked)
const pointsOf = (rows: SkuRow[]) =>
  rows.reduce((sum, row) => sum + whole(row.rebate) * quantityAfter(row), 0)

/** The points that the ticked specifications will give in all. */
export const chosenPoints = (rows: SkuRow[]) => pointsOf(ticked(rows))

const isNumber = (text: string) => readWhole(text) !== undefined

function faultOf(row: SkuRow): string | undefined {
  const { sku, rule } = row
  if (!rule) {
    if (!isNumber(row.bind_number)) return '绑定积分的商品数量格式不对'
    if (whole(row.bind_number) > sku.Stock) return '绑定积分规格数量不能超过规格库存'
  }
  if (!isNumber(row.rebate)) return '购买时赠与的积分数格式不对'
  if (!isNumber(row.max_value)) return '最大可用的积分限额格式不对'
  if (whole(row.max_value) > sku.price) return '最大可用的积分限额不能大于规格售价'

  const rebate = whole(row.rebate)
  if (rebate) {
    if (!isNumber(row.sign_integral_number)) return '每次签到可获积分数格式不对'
    const daily = whole(row.sign_integral_number)
    // With 0 points a day, the buyer could never collect them.
    if (!daily) return '每次签到可获积分数不能小于1'
    if (daily > rebate) return '每次签到可获积分数不能大于购买时赠与积分数'
    const seconds = row.watch_time.trim() || '10'
    if (!isNumber(seconds)) return '观看时间格式不对'
    if (whole(seconds) < 1 || whole(seconds) > 60) return '观看时间范围为1-60'
  }
  if (!rule) return
  if (!isNumber(row.change_number)) return '减少/增加数量格式不对'
  const after = rule.remaining + (row.is_add ? 1 : -1) * whole(row.change_number)
  if (after > sku.Stock) return '变更后商品数量不能超过规格库存'
  if (after < 0) return '变更后商品数量不能小于0'
}

function warningsOf({ sku, ...row }: SkuRow) {
  const rebate = whole(row.rebate)
  return [
    rebate >= sku.price && '已选项存在购买时赠与积分数大于等于规格售价',
    whole(row.max_value) === sku.price && '已选项存在最大可用的积分限额等于规格售价',
    rebate && whole(row.sign_integral_number) === sku.price && '已选项存在每次签到可获积分数等于规格售价',
  ].filter(text => typeof text === 'string')
}

/** What holds a save back, or what to ask before it. `available` are the points that the shop has issued. */
export function checkRows(rows: SkuRow[], available: number): { fault: string } | { question: string } {
  const chosen = ticked(rows)
  if (!chosen.length) return { fault: '没有选中规格' }
  for (const row of chosen) {
    const fault = faultOf(row)
    if (fault) return { fault }
  }
  if (pointsOf(chosen.filter(({ rule }) => !rule)) > available)
    return { fault: '当前规格列表中累计积分数量不能超过配置中的可用积分' }
  const warnings = [...new Set(chosen.flatMap(warningsOf))]
  return { question: (warnings.length ? `${warnings.join('，')}。` : '') + '是否继续？' }
}

/** What the market service is told of a row. */
export function ruleValues(row: SkuRow) {
  return {
    rebate: whole(row.rebate),
    sign_integral_number: whole(row.sign_integral_number),
    watch_time: whole(row.watch_time.trim() || '10'),
    max_value: whole(row.max_value),
  }
}
