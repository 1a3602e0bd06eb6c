import { filled } from '@/common/form/checks'
import { type Photo, storePhotos } from '@/common/photos'
import { dialog } from '@/runtime/feedback'
import type { Doing, Operation } from './operate'
import { confirmChainQuit } from './operations'

/** Beside what the shop has promised for the goods. */
export const reasons = [
  '商品与页面描述不符',
  '少件/发错货/未收到货',
  '价格变化',
  '商品破损/包装问题',
  '商品质量/故障',
]

interface Request {
  return_change_reason: string
  return_change_describe: string
  describe_imgs: Photo[]
}

const isSure = () => dialog({ title: '提示', message: '是否继续？', confirmText: '确认' })

/** Asks the buyer, and then stores the pictures; nothing when they say no, or a picture could not be stored. */
async function prepare(doing: Doing<Request>) {
  const quit = await confirmChainQuit(doing, '退货')
  // A buyer who leaves a chain by this request has confirmed that just now, and is not asked twice.
  if (!quit || !('reConfirmQuitChain' in quit || (await isSure()))) return
  const describe_imgs = await storePhotos(doing.input.describe_imgs)
  return describe_imgs === undefined ? undefined : { ...quit, describe_imgs }
}

const ask: Operation<Request> = {
  asks: {
    return_change_reason: {
      value: '',
      label: '申请原因',
      placeholder: '请选择申请原因',
      check: filled('没有选择申请原因'),
    },
    return_change_describe: {
      value: '',
      control: 'area',
      placeholder: '请描述申请售后服务的具体原因',
      limit: 255,
    },
    describe_imgs: { value: [], control: 'photos', most: 5 },
  },
  fields: ({ input }) => input,
  prepare,
}

/** What a buyer asks for once the goods have arrived, by the `type` under which its page is opened. */
export const afterSales: Record<string, Operation<Request>> = {
  re: { ...ask, to: 'returnAsked', title: '退货', hint: '商家收到货物后，账户资金将原路返还。' },
  ch: { ...ask, to: 'exchangeAsked', title: '换货' },
}
