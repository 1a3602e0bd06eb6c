import { cents } from '@/common/money'
import { inOrder } from '@/common/range'
import type { Parameters } from '@/runtime/address'

type Range = [from: string, to: string]

export interface MemberFilter {
  nickname: string
  joined: Range
  income: Range
  paid: Range
}

export const noFilter = (): MemberFilter => ({
  nickname: '',
  joined: ['', ''],
  income: ['', ''],
  paid: ['', ''],
})

/** The service takes both ends of a range of days or none, so an open end lies far away. */
function joinFields(days: Range) {
  const [from, to] = inOrder(days)
  if (!from && !to) return {}
  return { joinTimeStart: `${from || '2000-01-01'} 00:00:00`, joinTimeEnd: `${to || '2099-12-31'} 23:59:59` }
}

/** The service reads an underscore as any letter. */
export function filterFields({ nickname, ...ranges }: MemberFilter): Parameters {
  const [income, paid] = [ranges.income, ranges.paid].map(([from, to]) => inOrder([cents(from), cents(to)]))
  return {
    nickname: nickname.trim().replaceAll('_', '\\_') || undefined,
    ...joinFields(ranges.joined),
    incomeStart: income[0],
    incomeEnd: income[1],
    paidStart: paid[0],
    paidEnd: paid[1],
  }
}
