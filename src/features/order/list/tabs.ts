import type { Side } from '../records'

interface OrderTab {
  name: string
  /** How the server calls the orders of this tab. */
  classify?: number
  /** A tab of several parts shows one of them at a time. */
  parts?: { name: string; classify: number }[]
}

const parts = (first: number, ...names: string[]) =>
  names.map((name, index) => ({ name, classify: first + index }))

const refunds = parts(10, '申请中', '拒绝', '退款中', '退款结果')
const returns = {
  buyer: parts(6, '申请售后', '处理中', '申请记录'),
  seller: parts(6, '待审核', '处理中', '售后记录'),
}

/** The tabs of a list of orders; links name them by their place. */
export const orderTabs = (side: Side): OrderTab[] => [
  { name: '全部', classify: 0 },
  { name: '待付款', classify: 1 },
  { name: '待发货', classify: 2 },
  { name: '待收货', classify: 3 },
  { name: '待评价', classify: 4 },
  { name: '退货', parts: side === 'buyer' ? returns.buyer : returns.seller },
  { name: '退款', parts: refunds },
  { name: '已完成', classify: 18 },
]
