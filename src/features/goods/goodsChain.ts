import { askMarket } from '@/common/market'
import type { Reply } from '@/common/request'

interface GoodsChain {
  ID: number
  /** 1 is active. */
  status: number | string
  icon: string
}

/** The marketing chain that an item belongs to, if there is one. */
export async function findGoodsChain(goods_id: number): Promise<Reply<{ chain?: GoodsChain }>> {
  const reply = await askMarket<{ list?: GoodsChain }>('getgoodschain', { goods_id }, 'POST', {
    retry: true,
    hideToast: true,
  })
  if (!reply.ok) return reply
  const { list: chain } = reply.data
  return { ok: true, data: { chain: chain?.ID && Number(chain.status) === 1 ? chain : undefined } }
}
