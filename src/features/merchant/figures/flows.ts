import type { Paging } from '@/common/usePagedList'
import { timesOfDays } from '@/common/range'
import { apiaxios } from '@/common/request'
import { signedIn } from '@/common/session'

/** One movement of a shop's money. */
export interface Flow {
  ID: number
  CreatedAt: string
  order_id: string
  /** 1 the buyer has paid, all else went back. */
  order_status: number
  /** In cents. */
  goods_money: number
  notes?: string
}

interface FlowTotals {
  in_money?: number
  in_money_count?: number
  out_money?: number
  out_money_count?: number
}

/** What moved on a day or in a month. */
export interface Period {
  Dates?: string
  Months?: string
  In_money: number
  In_money_count: number
  Out_money: number
  Out_money_count: number
}

const ask = <T>(url: string, data: object) =>
  apiaxios<T>({ url: `/goods_capital_flow/${url}`, data: { ...data, shop_id: signedIn()!.shopID } })

function within(days: [from: string, to: string]) {
  const [BeginTime, EndTime] = timesOfDays(days)
  return { BeginTime, EndTime }
}

export const getFlows = (range: [string, string], paging: Paging) =>
  ask<{ list?: Flow[] }>('getGoodsCapitalFlowList', { ...paging, ...within(range) })
export const getFlowTotals = (range: [string, string]) =>
  ask<FlowTotals>('getGoodsCapitalFlow', within(range))

export const getDays = (month: string, paging: Paging) =>
  ask<{ list?: Period[] }>('GetDateGoods_capital_flow', {
    ...paging,
    ...(month && { DateMonth: `${month}-01 00:00:00` }),
  })
export const getMonths = (year: string, paging: Paging) =>
  ask<{ list?: Period[] }>('GetYearGoods_capital_flow', {
    ...paging,
    ...(year && { DateYear: `${year}-01-01 00:00:00` }),
  })

export const writeNote = (ID: number, notes: string) =>
  apiaxios({
    url: `/goods_capital_flow/updateGoodsCapitalFlow?ID=${ID}&notes=${encodeURIComponent(notes)}`,
    method: 'PUT',
    loading: true,
    done: '备注更改成功',
  })
