import { askChains } from '@/common/market'
import type { PageOf } from '@/common/pagedList'
import type { RequestOptions } from '@/common/request'
import type { Parameters } from '@/runtime/address'
import type { ChainLevel } from './levels'
import type { ChainMember, ChainSums } from './members'
import type { ChainRecord } from './records'

const listTexts = { refused: '获取失败', failed: '获取出错' }

export const findChain = (ID: number, texts?: Partial<RequestOptions>) =>
  askChains<{ list?: ChainRecord }>('getfindchains', { ID }, 'POST', texts)

/** Nothing when they can't be learned. */
export async function getLevels() {
  const reply = await askChains<PageOf<ChainLevel>>('getchainuserlevel', {}, 'POST', {
    refused: '获取等级失败',
    failed: '获取等级出错',
  })
  return reply.ok ? (reply.data.list ?? []) : undefined
}

/** Whom somebody has brought, with their own figures beside the list; for a shop, those of its chain. */
export const queryMembers = (query: Parameters) =>
  askChains<PageOf<ChainMember> & { list1?: ChainMember | ChainSums }>(
    'queryChainUserList1',
    query,
    'GET',
    listTexts,
  )
