import type { Proof } from '../src/features/account/proofs'
import { chainOrders, chainPayments, members } from './areas/chain/seed'
import { customers, pastOrders, pastPayments, pastRefunds } from './areas/merchant/seed'
import { ownCategories } from './areas/goods/seed/ownCategories'
import { areaTables } from './areas/tables'
import type { Order } from './areas/order/record'
import type { Row, TableOf } from './store'
import { Table } from './store'
import { editions, styles, tabs } from './areas/home/seed/app'
import { redHoldings, redPackets, redQuotas } from './areas/coupon/seed/redPackets'
import { follows } from './areas/shop/seed/follows'
import { categories, goods } from './areas/goods/seed/goods'
import { banners, homeActivities, linkIcons, recommendedLinks } from './areas/home/seed/home'
import { type InvoiceApplication, invoiceHeaders } from './areas/invoice/seed'
import { newUserGifts } from './areas/points/seed/gifts'
import { dispatches, orders, payments, refunds } from './areas/order/seed'
import { bankCards, cloudAddresses } from './areas/account/seed/papers'
import { addresses, assistants, buyers, owners } from './areas/account/seed/people'
import { comments, reviewers } from './areas/review/seed'
import { shops, shopStars, wxShops } from './areas/shop/seed/shops'
import { skus } from './areas/goods/seed/skus'

/** Who brought a buyer to a shop, and what was shared; an id that a share doesn't name is 0. */
interface Invite extends Row {
  user_id: number
  shop_id: number
  share_id: number
  chain_id: number
  goods_id: number
  chain_key_id: number
  jump_address: string
  CreatedAt: string
}

/** All records of the mall: every run and every test begins with its own copy of the same story. */
export function seedStore(now: () => number) {
  const tableOf: TableOf = (rows = []) => new Table(structuredClone(rows), now)
  return {
    tabs: tableOf(tabs),
    styles: tableOf(styles),
    editions: tableOf(editions),

    shops: tableOf(shops),
    wxShops: tableOf(wxShops),
    shopStars: tableOf(shopStars),
    buyers: tableOf([...buyers, ...reviewers, ...customers, ...members]),
    owners: tableOf(owners),
    assistants: tableOf(assistants),
    addresses: tableOf(addresses),
    cloudAddresses: tableOf(cloudAddresses),
    bankCards: tableOf(bankCards),

    categories: tableOf([...categories, ...ownCategories]),
    goods: tableOf(goods),
    skus: tableOf(skus),
    comments: tableOf(comments),
    favourites: tableOf<{ ID: number; uid: number; goodId: number; shopId: number }>(),
    follows: tableOf(follows),

    banners: tableOf(banners),
    homeActivities: tableOf(homeActivities),
    recommendedLinks: tableOf(recommendedLinks),
    linkIcons: tableOf(linkIcons),

    redPackets: tableOf(redPackets),
    redQuotas: tableOf(redQuotas),
    redHoldings: tableOf(redHoldings),
    newUserGifts: tableOf(newUserGifts),

    orders: tableOf<Order>([...orders, ...pastOrders, ...chainOrders]),
    payments: tableOf([...payments, ...pastPayments, ...chainPayments]),
    refunds: tableOf([...refunds, ...pastRefunds]),
    dispatches: tableOf(dispatches),
    invoiceHeaders: tableOf(invoiceHeaders),
    invoices: tableOf<InvoiceApplication>(),
    addressProcesses: tableOf<{ ID: number; user_id: number; order_id: number }>(),
    invites: tableOf<Invite>(),
    proofs: tableOf<Proof>(),
    profiles: tableOf<{ ID: number; user_type: number; uid: number; name: string }>(),

    ...areaTables(tableOf),
  }
}
