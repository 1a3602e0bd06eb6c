import { chainStatus, type ShopChain } from './records'

export const chainStatusTexts: Record<number, string> = {
  [chainStatus.none]: '未提交申请',
  [chainStatus.waiting]: '申请中',
  [chainStatus.approved]: '通过',
  [chainStatus.refused]: '拒绝',
  [chainStatus.unpaid]: '试用到期未付款',
  [chainStatus.frozen]: '冻结',
  [chainStatus.thawing]: '解冻申请审核中',
  [chainStatus.closed]: '关闭',
}

/** How far a shop is with one version, as steps, and what its button says. */
export interface Stage {
  steps: string[]
  active: number
  isRefused?: boolean
  button: string
}

const steps = ['未申请', '审核中', '已通过', '试用中', '待交费']
const renamed = (index: number, text: string) => steps.with(index, text)

export function stageOf({ apply_status, money }: Pick<ShopChain, 'apply_status' | 'money'>): Stage {
  switch (apply_status) {
    case chainStatus.none:
      return { steps, active: 0, button: '申请开通' }
    case chainStatus.waiting:
      return { steps, active: 1, button: '审核中' }
    case chainStatus.approved:
      return money
        ? { steps: renamed(4, '使用中'), active: 4, button: '已通过' }
        : { steps, active: 3, button: '已通过' }
    case chainStatus.refused:
      return { steps: renamed(2, '未通过'), active: 2, isRefused: true, button: '申请开通' }
    case chainStatus.unpaid:
      return { steps, active: 4, button: '已通过' }
    default:
      return { steps, active: steps.length, button: chainStatusTexts[apply_status] ?? '' }
  }
}

/** Whether a chain in this state can be changed; the server refuses changes in all other states. */
export const mayEdit = (status: number) =>
  status === chainStatus.none || status === chainStatus.approved || status === chainStatus.refused

/** Why no application can be made for a version; "" when there is nothing to say. */
export function barFrom(isOpen: boolean, apply_status: number = chainStatus.none): string | undefined {
  if (!isOpen) return '暂未开通'
  if (apply_status === chainStatus.waiting) return '链路审核中'
  if (apply_status === chainStatus.approved) return ''
  return mayEdit(apply_status) ? undefined : `链路状态：${chainStatusTexts[apply_status]}`
}
