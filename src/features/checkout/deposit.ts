import { cents } from '@/common/money'

/** Why an amount typed in yuan can't be topped up. */
export function depositFault(text: string): string | undefined {
  const amount = parseFloat(text)
  if (isNaN(amount)) return '请输入正确金额'
  if (amount <= 0) return '请输入大于0的金额'
  if (cents(text) !== undefined) return
  return /\.\d{3,}$/.test(text.trim()) ? '最多只能输入两位小数哦~' : '请输入正确金额'
}
