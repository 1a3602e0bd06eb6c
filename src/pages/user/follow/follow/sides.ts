/*
 * Describes the two views of a follow, the buyer's list of shops and the shop's list of followers,
 * as two objects of one shape, so that one page can serve both. Their functions turn the user into
 * filters and pairs, and a row into its name and picture. The row actions open pages, and the
 * shop's permission check may show a toast.
 */
import type { Drawing } from '@/common/drawings'
import { mayDo, role } from '@/common/roles'
import { type SessionRecord, staff } from '@/common/session'
import type { Follow, FollowPair } from '@/features/shop/follows'
import { openShopHome } from '@/features/shop/openShopHome'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { settings } from '@/store/settings'

type User = Pick<SessionRecord, 'uid' | 'userType' | 'shopID'>

/** How the page differs for the two sides of a follow. */
export interface Side {
  title: string
  /** The parameter that finds one by name. */
  search: 'name' | 'nickname'
  placeholder: string
  /**
   * Filters the list by the user's own half of the pair; pair adds the other half. Buyer 7 gives {
   * user_id: 7 }, and with shop 3 { user_id: 7, shop_id: 3 }.
   */
  whose: (user: User) => Partial<FollowPair>
  pair: (user: User, other: number) => FollowPair
  nameOf: (follow: Follow) => string | undefined
  pictureOf: (follow: Follow) => string
  focusText: string
  empty: string
  kind: Drawing
  /** What can be done with a row; the first is also done by a tap on it. */
  actions: { text: string; run: (other: number) => unknown }[]
  end: { text: string; question: string; word: string }
  mayAct: (user: User) => boolean
}

export const buyerSide: Side = {
  title: '我的关注',
  search: 'name',
  placeholder: '搜索店铺名称',
  whose: ({ uid }) => ({ user_id: uid }),
  pair: ({ uid }, shop_id) => ({ user_id: uid, shop_id }),
  nameOf: ({ name }) => name,
  pictureOf: ({ head_img }) => head_img || settings.defaultShopImgAvatarUrl,
  focusText: '关注时间：',
  empty: '还没有关注的店铺',
  kind: 'shop',
  actions: [
    { text: '进入店铺', run: openShopHome },
    {
      text: '查看关注专属消息',
      run: shopid => open('/pages/sendnoti/exclunoti', { shopid, accept: '3' }),
    },
  ],
  end: { text: '不再关注', question: '确认不再关注该店铺？', word: '取消关注' },
  mayAct: () => true,
}

export const shopSide: Side = {
  title: '我的粉丝',
  search: 'nickname',
  placeholder: '用户昵称',
  whose: ({ shopID }) => ({ shop_id: shopID }),
  pair: ({ shopID }, user_id) => ({ user_id, shop_id: shopID }),
  nameOf: ({ nickname }) => nickname,
  pictureOf: ({ avatar }) => avatar || settings.defaultImgAvatarUrl,
  focusText: '用户关注时间：',
  empty: '还没有粉丝',
  kind: 'person',
  actions: [{ text: '查看用户详情', run: id => open('/pages/sendnoti/notiuserinfo', { id }) }],
  end: { text: '移除粉丝', question: '确认移除该粉丝？', word: '移除粉丝' },
  // More than a test: a refused staff member sees the toast at once. Other user types pass without
  // mayDo being asked.
  mayAct({ userType }) {
    const may = userType !== staff || mayDo(role.shop)
    if (!may) toast('员工权限不足')
    return may
  },
}
