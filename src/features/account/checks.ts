import { mobileRule } from '@/common/text'

/** The name of an account, whoever has it. */
export const accountRule = /^[\w-]{4,20}$/
/** The password of a new shop or member of staff; a buyer's may have a "^" too. */
export const shopPasswordRule = /^[\w\-.!?@#$%&+*=]{6,20}$/
export const passwordHint = '提示：由数字、字母、指定特殊字符(-_.!@#$%^&+*=)组成，长度6-20位。'

// Each check answers what is wrong with an input, or nothing.

export function accountFault(account: string) {
  if (!account.trim()) return '账号不能为空'
  if (!accountRule.test(account)) return '账号只允许字母、数字、下划线、减号组成，长度为4-20位'
}

/** The name of a new account must not look like a phone number. */
export function newAccountFault(account: string) {
  const fault = accountFault(account)
  if (fault) return fault
  if (/^\d+$/.test(account)) return '账号不能由纯数字组成'
  if (/^[-_]+$/.test(account)) return '账号不能由纯减号（-）和下划线（_）组成'
}

/** At most 20 pieces, where a run of letters, digits, "-" and "_" is one piece and so is each other sign. */
export function passwordFault(password: string) {
  if (!password.trim()) return '密码不能为空'
  const allowed = /^[\w\-.!?@#$%^&+*=]{6,}$/.test(password)
  const pieces = password.match(/[\w-]+|[^\w-]/g) ?? []
  if (!allowed || pieces.length > 20) {
    return '密码只允许数字、字母、指定特殊字符(-_.!@#$%^&+*=)组成，长度为6-20位'
  }
}

export function mobileFault(mobile: string) {
  if (!mobileRule.test(mobile)) return '请填写正确手机号码'
}

export function codeFault(code: string) {
  if (!code.trim()) return '验证码不能为空'
}

export function nicknameFault(nickname: string) {
  if (!/^[\w\-\u4e00-\u9fa5]{2,20}$/.test(nickname))
    return '昵称只允许中文、数字、英文、-、_组成，长度在2-20位。'
}

export function shopNameFault(name: string) {
  if (!/^[a-zA-Z\d（）()\u4e00-\u9fa5]{2,20}$/.test(name)) {
    return '店铺名称只允许中文、数字、英文、（、）、(、)组成，长度在2-20位。'
  }
}

export function emailFault(email: string) {
  if (email.length > 255) return '内容过长'
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) return '邮箱格式不符'
}

const cardWeights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** The number of an identity card, in upper case: its date of birth and its check digit. */
export function cardNumberFault(card: string, now: number): string | undefined {
  if (!/^[1-9]\d{16}[\dX]$/.test(card)) return '身份证号码应为18位'
  const [year, month, day] = [card.slice(6, 10), card.slice(10, 12), card.slice(12, 14)].map(Number)
  const born = new Date(Date.UTC(year, month - 1, day))
  if (year < 1900 || born.getUTCMonth() !== month - 1 || born.getTime() > now)
    return '身份证号码的出生日期有误'
  const sum = cardWeights.reduce((total, weight, index) => total + weight * Number(card[index]), 0)
  if ('10X98765432'[sum % 11] !== card[17]) return '身份证号码有误，请核对'
}
