import { askMarket } from '@/common/market'
import type { PageOf } from '@/common/usePagedList'
import type { Reply, RequestOptions } from '@/common/request'
import type { Parameters } from '@/runtime/address'
import type { ChainLevel } from './levels'
import type { ChainMember, ChainSums } from './members'
import type { ChainRecord } from './records'

export async function findChain(ID: number): Promise<Reply<ChainRecord | undefined>> {
  const reply = await askMarket<{ list?: ChainRecord }>('getfindchains', { ID }, 'POST')
  if (!reply.ok) return reply
  const { list: chain } = reply.data
  // Its shop need not say anything about it.
  return { ...reply, data: chain?.ID ? { ...chain, explain: chain.explain ?? '' } : undefined }
}

/** An item that leaves its chain, or is chosen no more, qualifies nobody for an identity. */
export async function releaseGoods(goods_id: number): Promise<Reply<unknown>> {
  const bound = await askMarket<{ list?: { special_goods_id?: number } }>('getGoodsISHave', { goods_id })
  const ID = bound.ok ? bound.data.list?.special_goods_id : undefined
  return ID ? askMarket('deleteSpecialGoods', { ID }, 'DELETE') : bound
}

export const getLevels = (texts?: Partial<RequestOptions>) =>
  askMarket<PageOf<ChainLevel>>('getchainuserlevel', {}, 'POST', texts)

/** Whom somebody has brought, with their own figures beside the list; for a shop, those of its chain. */
export const queryMembers = (query: Parameters) =>
  askMarket<PageOf<ChainMember> & { list1?: ChainMember | ChainSums }>('queryChainUserList1', query)
