import { cents, yuan } from '@/common/money'
import type { Check } from './useForm'

interface Range {
  least?: number
  most?: number
}

const outside = (value: number, { least, most }: Range, text: (value: number) => string = String) => {
  if (least !== undefined && value < least) return `不能小于${text(least)}`
  if (most !== undefined && value > most) return `不能大于${text(most)}`
}

/** Something has to be typed, chosen or picked. */
export const filled =
  (missing: string): Check<unknown> =>
  value => {
    const text = typeof value === 'string' ? value.trim() : value
    const isMissing = text === undefined || text === '' || (Array.isArray(text) && !text.length)
    return isMissing ? missing : undefined
  }

/** The first rule that a text, without the blanks at its ends, does not fit. */
export const fits =
  (...rules: [rule: RegExp, fault: string][]): Check<string> =>
  text =>
    rules.find(([rule]) => !rule.test(text.trim()))?.[1]

/** What is typed is an amount in yuan; its bounds are in cents. */
export const amount =
  (missing: string, range: Range = {}): Check<string> =>
  text => {
    if (!text.trim()) return missing
    const value = cents(text)
    return value === undefined ? '金额格式不正确，最多两位小数' : outside(value, range, yuan)
  }

export const wholeNumber =
  (missing: string, range: Range = {}): Check<string> =>
  text => {
    if (!text.trim()) return missing
    return /^\d{1,15}$/.test(text.trim()) ? outside(Number(text), range) : '只能填写整数'
  }

/** Checks a value only when there is one. */
export const optional =
  (check: Check<string>): Check<string> =>
  text =>
    text.trim() ? check(text) : undefined
