import { settings } from '@/store/settings'
import { findUser } from './findUser'
import { askMarket } from './market'
import { apiaxios, type Reply } from './request'
import { buyer, owner, type ShopRecord, staff, type UserRecord, type UserType } from './session'
import { useSummaries } from './useSummaries'

/** Ids are unique within one type only: buyer 5, shop 5 and staff member 5 are three. */
export interface Entry {
  /** A user type, where an owner is a shop; or a chain. */
  type: UserType | 'chain'
  id: number
}

interface Summary {
  name?: string
  avatar?: string
}

async function read<T>(asked: Promise<Reply<T>>, pick: (data: T) => Summary | undefined) {
  const reply = await asked
  return reply.ok ? { ok: true as const, data: pick(reply.data) } : reply
}

const ask = <T>(url: string, ID: number) => apiaxios<T>({ url, data: { ID }, hideToast: true, retry: true })
const asUser = (user?: UserRecord): Summary | undefined =>
  user && { name: user.nickname || user.username, avatar: user.avatar }

const { defaultImgAvatarUrl, defaultShopImgAvatarUrl } = settings

const kinds = {
  [buyer]: {
    word: '用户',
    avatar: defaultImgAvatarUrl,
    find: (id: number) => read(findUser(id), asUser),
  },
  [owner]: {
    word: '店铺',
    avatar: defaultShopImgAvatarUrl,
    find: (id: number) =>
      read(
        ask<{ reshop?: ShopRecord }>('/shop/findShop', id),
        ({ reshop }) => reshop && { name: reshop.name, avatar: reshop.head_img },
      ),
  },
  [staff]: {
    word: '客服',
    avatar: defaultImgAvatarUrl,
    find: (id: number) =>
      read(ask<{ reshop_goods?: UserRecord }>('/shop_assistant/findSimpleShop_assistant', id), data =>
        asUser(data.reshop_goods),
      ),
  },
  chain: {
    word: '链',
    avatar: defaultShopImgAvatarUrl,
    find: (id: number) =>
      read(
        askMarket<{ chain?: { name?: string; icon?: string } }>('getChainById', { ID: id }),
        ({ chain }) => chain && { name: chain.name, avatar: chain.icon },
      ),
  },
}

/** One of them, read once; nothing when there is none, or when it did not come. */
export async function findEntry({ type, id }: Entry): Promise<Summary | undefined> {
  if (!type || !id) return
  const reply = await kinds[type].find(id)
  return reply.ok ? reply.data : undefined
}

/** Names and pictures of buyers, shops, staff and chains. One without a name goes by its kind and id. */
export function useDirectory() {
  const known = {
    [buyer]: useSummaries(kinds[buyer].find),
    [owner]: useSummaries(kinds[owner].find),
    [staff]: useSummaries(kinds[staff].find),
    chain: useSummaries(kinds.chain.find),
  }
  const find = ({ type, id }: Entry) => (type ? known[type].summaries.get(id) : undefined)
  return {
    askFor: (entries: Entry[]) =>
      Promise.all(
        Object.entries(known).map(([kind, { askFor }]) =>
          askFor(entries.filter(({ type }) => String(type) === kind).map(({ id }) => id)),
        ),
      ),
    expire: () => Object.values(known).forEach(({ expire }) => expire()),
    /** Nothing while the name is on its way: a makeshift one would only flash by. */
    nameOf(entry: Entry) {
      const { type, id } = entry
      if (!type) return ''
      return find(entry)?.name || (known[type].isAwaited(id) ? '' : `${kinds[type].word}${id}`)
    },
    avatarOf: (entry: Entry) => find(entry)?.avatar || (entry.type ? kinds[entry.type].avatar : ''),
  }
}
