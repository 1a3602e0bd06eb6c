/*
 * Turns the texts of a member filter into request fields: days become times, amounts become cents,
 * and what is left empty becomes undefined.
 */
import { cents } from '@/common/money'
import { inOrder, timesOfDays } from '@/common/range'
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

/** The service reads an underscore as any letter. */
export function filterFields({ nickname, ...ranges }: MemberFilter): Parameters {
  const [joinTimeStart, joinTimeEnd] = timesOfDays(ranges.joined)
  // Compared as cents, not as text: '100' and '20' become 2000 to 10000, whereas '100' sorts
  // before '20' as text.
  const [income, paid] = [ranges.income, ranges.paid].map(([from, to]) => inOrder([cents(from), cents(to)]))
  return {
    nickname: nickname.trim().replaceAll('_', '\\_') || undefined,
    joinTimeStart,
    joinTimeEnd,
    incomeStart: income[0],
    incomeEnd: income[1],
    paidStart: paid[0],
    paidEnd: paid[1],
  }
}
