import type { ShopRecord } from '@/common/session'
import type { Parameters } from '@/runtime/address'
import { settings } from '@/store/settings'
import { followers, members, type Notice, platformAudiences } from './records'
import type { Tag } from './tags'

/** The newest notice as a row of the messages; `shopName` is its sender's. */
export function readNewest({ accept, shop_id, title, content }: Notice, own?: ShopRecord, shopName = '') {
  const rows: Record<
    string,
    {
      name: string
      icon?: string
      picture?: string
      tags: Tag[]
      text: string
      path: string
      query?: Parameters
    }
  > = {
    [followers]: {
      name: '我的关注',
      icon: 'like-o',
      tags: [],
      text: [shopName, content].filter(Boolean).join(':'),
      path: '/pages/sendnoti/notilist',
    },
    [members]: {
      name: own?.name ?? '',
      picture: own?.avatar || settings.defaultShopImgAvatarUrl,
      tags: [
        { text: '会员专属', kind: 'error' },
        { text: '店铺', kind: 'warning' },
      ],
      text: content,
      path: '/pages/sendnoti/exclunoti',
      query: { shopid: shop_id },
    },
  }
  const { path, query, ...row } = rows[accept] ?? {
    name: title,
    icon: 'setting-o',
    tags: [{ text: '系统' }, { text: platformAudiences[accept] ?? platformAudiences['5'] }],
    text: content,
    path: '/pages/sendnoti/sysnoti',
  }
  return { row, path, query: { accept, ...query } }
}
