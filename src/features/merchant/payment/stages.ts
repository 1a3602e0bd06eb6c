/** The account to which the provider wants a small sum sent, to see that it is the shop's. */
export interface AccountCheck {
  account_name: string
  pay_amount: string | number
  destination_account_number: string
  destination_account_name: string
  destination_account_bank: string
  city: string
  remark: string
  deadline: string
}

/** What the provider says of an application. */
export interface Progress {
  applyment_state: string
  sign_state?: string
  sign_url?: string
  account_validation?: AccountCheck
  legal_validation_url?: string
  Audit_detail?: { reject_reason: string }[]
}

/** What a shop can do about its payment account now. */
export type Stage =
  /** `isNew`: under a number that the provider has not seen. */
  | { kind: 'form'; isNew?: boolean; reason?: string }
  /** The shop can only wait: the page says so and closes. */
  | { kind: 'waiting' }
  | { kind: 'check'; account?: AccountCheck; address?: string }
  | { kind: 'sign'; address: string }
  | { kind: 'letter' }

/** How a shop's record stands. */
export const bindingStatus = { unsignable: 0, passed: 1, submitted: 2, toSign: 3 }

interface Step {
  text: string
  stage: Stage
  /** The status to store in the shop's record. */
  status?: number
}

const { unsignable, passed, toSign } = bindingStatus

function signing({ sign_state, sign_url = '' }: Progress): Step {
  if (sign_state === 'UNSIGNED')
    return { text: '待签约', stage: { kind: 'sign', address: sign_url }, status: toSign }
  if (sign_state === 'SIGNED') return { text: '已签约', stage: { kind: 'letter' }, status: passed }
  if (sign_state === 'NOT_SIGNABLE')
    return { text: '不可签约', stage: { kind: 'form', isNew: true }, status: unsignable }
  return { text: '待签约', stage: { kind: 'waiting' } }
}

/** What follows from the provider's answer. */
export function stepAfter(progress: Progress): Step {
  const { account_validation, legal_validation_url, Audit_detail } = progress
  const steps: Record<string, () => Step> = {
    CHECKING: () => ({ text: '资料校验中', stage: { kind: 'waiting' } }),
    ACCOUNT_NEED_VERIFY: () => ({
      text: '待账户验证,即将跳转 ',
      stage: { kind: 'check', account: account_validation, address: legal_validation_url },
    }),
    AUDITING: () => ({ text: '审核中', stage: { kind: 'waiting' } }),
    REJECTED: () => {
      const text = `已驳回,驳回原因${Audit_detail?.[0]?.reject_reason ?? ''}`
      return { text, stage: { kind: 'form', reason: text } }
    },
    NEED_SIGN: () => signing(progress),
    FINISH: () => ({ text: '完成', stage: { kind: 'letter' }, status: passed }),
    FROZEN: () => ({ text: '已冻结', stage: { kind: 'waiting' } }),
    CANCELED: () => ({ text: '已作废,请重新填写提交', stage: { kind: 'form', isNew: true } }),
  }
  return steps[progress.applyment_state]?.() ?? { text: '申请处理中', stage: { kind: 'waiting' } }
}
