import { cents } from '@/common/money'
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
export function filterFields({ nickname, joined, income, paid }: MemberFilter): Parameters {
  return {
    nickname: nickname.trim().replaceAll('_', '\\_') || undefined,
    joinTimeStart: joined[0] && `${joined[0]} 00:00:00`,
    joinTimeEnd: joined[1] && `${joined[1]} 23:59:59`,
    incomeStart: cents(income[0]),
    incomeEnd: cents(income[1]),
    paidStart: cents(paid[0]),
    paidEnd: cents(paid[1]),
  }
}
