import { type Party, self } from '@/common/messaging'
import { buyer, owner, staff, type User, type UserType } from '@/common/session'
import type { Query } from '@/runtime/address'
import { settings } from '@/store/settings'
import {
  assembleRoomId,
  chainGroup,
  checkRoomMember,
  checkUserSide,
  customerService,
  partiesOf,
} from '../roomId'
import type { Place } from './frame'

/** A room as somebody enters it. */
export interface Room extends Place {
  /** In customer service: 1 the customer, 2 the shop. */
  side: 0 | 1 | 2
  /** The shop that serves here; 0 elsewhere. */
  shop: number
  /** Of a group. */
  chain: number
  /** The conversation in the user's list, when they come from there. */
  conversation: number
  /** The item that a customer was looking at, and when, in unix seconds. */
  goods: number
  looked: number
}

/** Whether customer and shop see here what the customer looked at last: everywhere but with the platform itself. */
export const hasConsult = ({ type, shop }: Room) => type === customerService && shop !== settings.sysShop

const required: Record<string, [name: string, fault: string][]> = {
  good: [
    ['goodid', '没有携带商品id'],
    ['shopid', '没有携带店铺id'],
  ],
  msglist: [['msgsid', '没有携带会话id']],
}

function readParty(text: string): Party | string {
  const parts = text.split('-')
  if (parts.length !== 3) return '对方参数格式错误'
  const [id, type, org] = parts.map(Number)
  if (![buyer, owner, staff].includes(type as UserType)) return '对方用户类型错误'
  return { id, type: type as UserType, org: type === owner ? 0 : org }
}

/** The room that an address names, or why this user can't enter it. `may` says whether they serve customers. */
export function readEntry(query: Query, user: User, may: boolean): Room | string {
  const missing = required[query.from]?.find(([name]) => !query[name])
  if (missing) return missing[1]
  if (!query.roomid) return '没有房间号'
  if (!query.roomtype) return '没有房间类型'
  const type = Number(query.roomtype)
  if (![1, chainGroup, customerService].includes(type)) return '房间类型不在指定范围'

  const room: Room = {
    id: query.roomid,
    type,
    side: 0,
    shop: 0,
    chain: 0,
    conversation: query.from === 'msglist' ? Number(query.msgsid) || 0 : 0,
    goods: query.from === 'good' ? Number(query.goodid) || 0 : 0,
    looked: Math.floor(Number(query.browsetime)) || Math.floor(Date.now() / 1000),
  }
  if (type === chainGroup) {
    const [, chain] = query.roomid.split('_')
    return { ...room, chain: Number(chain) || Number(query.chain_id) || 0 }
  }

  if (!query.ocuid) return '没有对方参数'
  const other = readParty(query.ocuid)
  if (typeof other === 'string') return other
  const own = self(user)
  const sides = [own.id, own.type, own.org, other.id, other.type, other.org] as const
  if (type === customerService && !assembleRoomId(type, ...sides)) return '组装两侧用户信息失败'
  if (!checkRoomMember(query.roomid, type, [...sides])) return '房间号与用户信息不匹配'
  if (type !== customerService) return { ...room, other }

  const side = checkUserSide(query.roomid, type, own.id, own.type, own.org)
  if (!side) return '当前用户身份标识错误'
  const shop = partiesOf(query.roomid)![1].id
  const isWithPlatform = shop === settings.sysShop && side === 1
  if (user.userType === staff && !isWithPlatform && !may) return '店员无客服权限'
  return { ...room, other, side, shop }
}
