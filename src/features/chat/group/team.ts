import { askMarket } from '@/common/market'
import { asShop, type Party, self } from '@/common/messaging'
import type { PageOf, Paging } from '@/common/usePagedList'
import { buyer, owner, type User } from '@/common/session'
import type { Query } from '@/runtime/address'

/** A member of a chain and everybody directly below them. A buyer may have several places, or keys, in one chain. */
interface Team {
  chain: number
  head: Party
  key: number
}

/** The team whose group an address names; nothing for another kind of group. */
export function readTeam({ isChainGroup, channel = '' }: Query): Team | undefined {
  const parts = channel.split('_')
  const [chain, id, type, key = 0] = parts.slice(1).map(part => Number.parseInt(part) || 0)
  if (isChainGroup !== '1' || parts.length < 4 || parts.length > 5) return
  if (!chain || (type !== buyer && type !== owner)) return
  return { chain, head: type === owner ? asShop(id) : { id, type, org: 0 }, key }
}

interface Chain {
  ID: number
  name?: string
  icon?: string
  shop_id?: number
  shop_name?: string
}

export const findChain = (ID: number) =>
  askMarket<{ chain?: Chain }>('getChainById', { ID }, 'GET', { refused: '获取链失败', failed: '获取链出错' })

/** Whoever stands directly below the head of a team. */
export const getMembers = ({ chain, head, key }: Team, { page, pageSize }: Paging) =>
  askMarket<PageOf<{ user_id: number }>>(
    'getChainNextLevel',
    {
      chain_id: chain,
      page,
      pageSize,
      ...(head.type === owner ? { shop_id: head.id } : { user_id: head.id, chain_key_id: key }),
    },
    'GET',
    { refused: '获取成员列表失败', failed: '获取成员列表出错' },
  )

/** Why somebody can't open a chat with a member; nothing when they can. */
export function chatFault(user: User, member: Party) {
  if (user.userType !== buyer && user.userType !== owner) return '用户类型不符'
  const { id, type } = self(user)
  return member.id === id && member.type === type ? '不能和自己聊天' : undefined
}
