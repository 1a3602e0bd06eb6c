import { shopHomes } from '@/features/shop/shopHome'
import type { Parameters, Query } from '@/runtime/address'

/** What the pages of one shop tell each other in their addresses, so that none of them has to ask again. */
export interface Front {
  shopid: number
  flagship: boolean
  /** The shop offers services, which have a page of their own. */
  haveservices: boolean
  /** The shop was entered at the home that it composed block by block. */
  havesuper: boolean
  /** The shop's home is the one that it has built itself. */
  shopcss: boolean
}

const flags = ['flagship', 'haveservices', 'havesuper', 'shopcss'] as const
type Flag = (typeof flags)[number]

/** A flag counts as set by any value, even "false". */
export function readFront(query: Query): Front {
  const set = Object.fromEntries(flags.map(flag => [flag, Boolean(query[flag])])) as Record<Flag, boolean>
  return { shopid: parseInt(query.shopid ?? query.id) || 0, ...set }
}

/** The flags that are set; the others are left out of an address. */
const pick = (front: Front, wanted: readonly Flag[]): Parameters =>
  Object.fromEntries(wanted.filter(flag => front[flag]).map(flag => [flag, true]))

export type Room = 'home' | 'services' | 'goods' | 'messages' | 'mine'

interface Entry {
  room: Room
  name: string
  icon: string
  path: string
  query: Parameters
}

/** The entries of a shop's own bar and where they lead. */
export function barEntries(front: Front): Entry[] {
  const { shopid, flagship, shopcss } = front
  const kind = flagship ? 'flagship' : shopcss ? 'edition' : 'standard'
  const home = shopHomes[kind](shopid)
  const flagsThere = pick(
    front,
    flagship ? ['flagship', 'haveservices'] : ['haveservices', 'havesuper', 'shopcss'],
  )
  const entry = (room: Room, name: string, icon: string, page: string): Entry => ({
    room,
    name,
    icon,
    path: `/pages/shop/shophome/${page}`,
    query: { shopid, ...flagsThere },
  })
  return [
    {
      room: 'home',
      name: '首页',
      icon: 'wap-home',
      path: home.path,
      query: { ...home.query, ...pick(front, ['haveservices']) },
    },
    ...(front.haveservices ? [entry('services', '服务', 'label', 'shopservices')] : []),
    entry('goods', '全部商品', 'todo-list', 'shophome'),
    entry('messages', '店铺消息', 'chat', 'shopmsg'),
    entry('mine', '我的', 'manager', 'shopuser'),
  ]
}
