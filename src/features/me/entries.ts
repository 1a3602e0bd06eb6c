/*
 * Holds the menu entries of the user's own page and decides who may open them. entriesOf picks a
 * title, order entries and tools by user type, and entriesInShop derives the variant shown inside
 * a shop by dropping entries and replacing their roles. refusalOf checks the signed-in user's
 * roles against an entry, and openEntry applies the sign-in check, then the refusal, then the
 * entry's own action or its path. Entries are shared constants that appear in several lists, so
 * the shop variant is built from copies.
 */
import { mayDo, role } from '@/common/roles'
import { buyer, guest, owner, signedIn, staff, type UserType } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { openPlatformChat } from '@/features/chat/openPlatformChat'
import { openShopHome } from '@/features/shop/openShopHome'
import type { Parameters } from '@/runtime/address'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { settings } from '@/store/settings'

export interface Entry {
  text: string
  icon: string
  /**
   * Either this or run has to be set, since openEntry passes path on unchecked when there is no
   * run.
   */
  path?: string
  query?: Parameters
  /** Where an entry does more than open its path. */
  run?: () => unknown
  /** Staff need one of these; an entry with none of them is not for staff. */
  roles?: number[]
  /**
   * Lets openEntry skip the sign-in check; the role check still follows it.
   */
  isForGuests?: true
  /** The figure that it shows at its corner. */
  badge?: string
  /** Inside a shop it is missing, or open to staff with other roles. */
  inShop?: false | { roles?: number[] }
}

/**
 * The || also sends a user whose shopID is 0 to the fallback shop, just like one who is not signed
 * in.
 */
export const openOwnShop = () => openShopHome(signedIn()?.shopID || settings.fallbackShop, 'own')
const tellPlans = () => toast('规划设计中')
const sellers = [role.orders, role.service, role.area]
/** All staff roles but the one that looks after members. */
const sellersInShop = { roles: [role.shop, ...sellers] }

const settingsPage: Entry = {
  text: '设置',
  icon: 'setting-o',
  path: '/pages/user/setting/setting',
  isForGuests: true,
}
/**
 * entriesInShop finds this entry by identity, so the lists must hold this very object and not a
 * copy.
 */
const ownShop: Entry = { text: '所属店铺', icon: 'shop-o', run: openOwnShop }
/**
 * Without roles it is open to all staff, yet inShop: false removes it inside a shop.
 */
const taxes: Entry = { text: '税务中心', icon: 'balance-list-o', run: tellPlans, inShop: false }
const service: Entry = { text: '客服', icon: 'service-o', run: openPlatformChat }
/**
 * The empty roles list bars all staff outside a shop. Inside one, the empty inShop object replaces
 * it with undefined, which lets all staff in.
 */
const marketing: Entry = {
  text: '营销中心',
  icon: 'chart-trending-o',
  path: '/pages/aggregatedlink/mylinklist',
  roles: [],
  inShop: {},
}
const invoices: Entry = {
  text: '发票服务',
  icon: 'bill-o',
  path: '/pages/invoicelist/invoicelist',
  roles: [role.orders],
  inShop: {},
}
const suppliers: Entry = {
  text: '供应商管理',
  icon: 'cluster-o',
  path: '/pages/moreshop/moreshop',
  roles: [],
  inShop: false,
}

const mytoolbarList: Entry[] = [
  { text: '邀请列表', icon: 'friends-o', path: '/pages/inviter/inviter', badge: 'invited' },
  marketing,
  taxes,
  { text: '积分签到', icon: 'point-gift-o', path: '/pages/user/integration/mainbody/integration' },
  { text: '店铺关注', icon: 'shop-collect-o', path: '/pages/user/follow/follow' },
  { text: '我的收藏', icon: 'star-o', path: '/pages/user/keep/keep' },
  { text: '红包卡券', icon: 'coupon-o', path: '/pages/user/coupon/coupon' },
  { text: '收货地址', icon: 'location-o', path: '/pages/user/address/address' },
  invoices,
  service,
  settingsPage,
  ownShop,
  { text: '资产交易', icon: 'exchange', path: '/pages/aggregatedlinkdeal/iframe', inShop: false },
  suppliers,
]

const myshopList: Entry[] = [
  { text: '商品管理', icon: 'goods-collect-o', path: '/pages/goods-management/list', roles: [role.shop] },
  {
    text: '订单管理',
    icon: 'orders-o',
    path: '/pages/shop/order/ordermanagement',
    roles: sellers,
    inShop: sellersInShop,
  },
  marketing,
  taxes,
  { text: '红包卡券管理', icon: 'coupon-o', path: '/pages/user/coupon/coupon', roles: [], inShop: {} },
  {
    text: '积分',
    icon: 'point-gift-o',
    path: '/pages/user/integration/mainbody/mylinklist',
    roles: [],
    inShop: {},
  },
  invoices,
  { text: '会员管理', icon: 'vip-card-o', path: '/pages/member/list', roles: [role.members] },
  { text: '消息管理', icon: 'volume-o', path: '/pages/sendnoti/notilist', roles: [role.shop] },
  { text: '店员管理', icon: 'manager-o', path: '/pages/shop/staffmanagement/staffmanagement', roles: [] },
  service,
  settingsPage,
  { text: '账户管理', icon: 'gold-coin-o', path: '/pages/account-management/statistics', roles: [] },
  { text: '数据中心', icon: 'bar-chart-o', path: '/pages/account-management/datacenter', roles: [] },
  { text: '交易规则', icon: 'description-o', path: '/pages/trade-rules/trade-rules' },
  { text: '店铺粉丝', icon: 'like-o', path: '/pages/user/follow/follow', roles: [role.shop] },
  suppliers,
]

/** The list of orders opens at the tab in the middle; returns share their entry with refunds. */
const orderStates = [
  ['全部', 0, 'orders-o'],
  ['待付款', 1, 'pending-payment', 'WaitPay'],
  ['待发货', 2, 'tosend', 'WaitSent'],
  ['待收货', 3, 'logistics', 'WaitGet'],
  ['待评价', 4, 'comment-o', 'WaitSay'],
  ['退款/售后', 6, 'after-sale', 'ReturnGoods'],
] as const

/**
 * Each state becomes an entry for the same path, told apart by the tbIndex in its query. 全部 has no
 * fourth element, so its badge is undefined.
 */
const orderEntries = (path: string): Entry[] =>
  orderStates.map(([text, tbIndex, icon, badge]) => ({
    text,
    icon,
    badge,
    path,
    query: { tbIndex },
    roles: sellers,
    inShop: sellersInShop,
  }))

const ofBuyers = {
  title: '我的工具栏',
  orders: orderEntries('/pages/user/order_list/order_list'),
  tools: mytoolbarList,
}
const ofShops = {
  title: '我的店铺',
  orders: orderEntries('/pages/shop/order/ordermanagement'),
  tools: myshopList,
}

/**
 * Guests see the buyers' entries; openEntry asks them to sign in unless an entry has isForGuests.
 */
export const entriesOf: Record<UserType, typeof ofBuyers> = {
  [guest]: ofBuyers,
  [buyer]: ofBuyers,
  [owner]: ofShops,
  [staff]: ofShops,
}

/**
 * Three cases: false drops the entry, an object replaces its roles even when it names none, and a
 * missing inShop keeps the roles as they are. For example, roles [] with inShop {} ends as roles
 * undefined, open to all staff.
 */
const insideShop = (entries: Entry[]) =>
  entries.flatMap(({ inShop, ...entry }) =>
    inShop === false ? [] : inShop ? { ...entry, roles: inShop.roles } : entry,
  )

/** The same inside a shop. `enter` leads to the user's own one; without it that entry is missing. */
export function entriesInShop(userType: UserType, enter?: () => unknown) {
  const { title, orders, tools } = entriesOf[userType]
  // This must come before insideShop, whose copies would no longer be identical to ownShop. The
  // entry is copied here too, so that enter does not end up in the shared constant.
  const shown = tools.flatMap(entry => (entry !== ownShop ? entry : enter ? { ...entry, run: enter } : []))
  return { title, orders: insideShop(orders), tools: insideShop(shown) }
}

/** Why the signed-in user may not open an entry: only staff are ever refused. */
export function refusalOf({ roles }: Entry) {
  // A missing roles list admits all staff, whereas an empty one gets past this line, because
  // some() on an empty array is false.
  if (signedIn()?.userType !== staff || !roles || roles.some(mayDo)) return
  return roles.length ? '员工无权限' : '无权限'
}

export function openEntry(entry: Entry) {
  // Sign-in comes first, because refusalOf finds nothing to refuse when nobody is signed in.
  if (!entry.isForGuests && !requireSignIn()) return
  const refusal = refusalOf(entry)
  if (refusal) return toast(refusal)
  return entry.run ? entry.run() : open(entry.path!, entry.query)
}
