import { askChains } from '@/common/market'

export interface GoodsChain {
  ID: number
  /** 1 is active. */
  status: number | string
  icon: string
}

/** The marketing chain that an item belongs to. `chain` is empty when there is none; no answer is no reply. */
export async function findGoodsChain(goods_id: number): Promise<{ chain?: GoodsChain } | undefined> {
  const reply = await askChains<{ list?: GoodsChain }>('getgoodschain', { goods_id }, 'POST')
  if (!reply.ok) return
  const { list: chain } = reply.data
  return { chain: chain?.ID && Number(chain.status) === 1 ? chain : undefined }
}
