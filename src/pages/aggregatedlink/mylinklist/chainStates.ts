import { chainStatus } from '@/features/chain/records'

/** What can be done with a chain from the list of one's own, by the state of its review. */
export interface ChainState {
  /** Opens the dashboard, or the chain's configuration. */
  leads?: 'dashboard' | 'setup'
  text: string
}

const shared: Record<number, ChainState> = {
  [chainStatus.approved]: { leads: 'dashboard', text: '进入' },
  [chainStatus.frozen]: { text: '链路已冻结' },
  [chainStatus.closed]: { text: '链路已关闭' },
}

/** Of a review that its shop follows; members see no more than whether the chain works. */
const forShops: Record<number, ChainState> = {
  ...shared,
  [chainStatus.none]: { leads: 'setup', text: '提交申请' },
  [chainStatus.waiting]: { text: '正在审核' },
  [chainStatus.refused]: { leads: 'setup', text: '再次提交' },
  [chainStatus.unpaid]: { text: '待交费' },
  [chainStatus.thawing]: { text: '解冻审核中' },
}

export const chainState = (status: number, isShop: boolean): ChainState | undefined =>
  (isShop ? forShops : shared)[status]
