/*
 * Builds and stores the service notices about orders. A notice goes to an addressee, either a
 * shop's order staff through shopOf or somebody the caller names, and keepNotice adds title and
 * time. tellPaid combines the two when a shop has been paid.
 */
import { role } from '../../../src/common/roles'
import { owner } from '../../../src/common/session'
import { returnBaseNoticeFromOrder } from '../../../src/features/order/notice'
import { noticeKinds } from '../../../src/features/order/sendNotices'
import type { Mall } from '../../mall'
import type { Addressee } from '../chat/tables'
import type { Order } from './tables'

/**
 * Titles by sub type; a sub type without an entry here gives a notice with no title.
 */
export const noticeTitles: Record<number, string> = {
  [noticeKinds.trade]: '交易通知',
  [noticeKinds.logistics]: '物流通知',
  [noticeKinds.invoice]: '发票通知',
  [noticeKinds.service]: '区域服务',
}

/** Those of a shop who look after its orders. */
export const shopOf = ({ ShopID }: Order): Addressee => ({
  userType: owner,
  userId: ShopID,
  role: role.orders,
})

/**
 * The payload is stored as the text it comes in, so callers turn it into JSON first. The timestamp
 * is in seconds.
 */
export const keepNotice = ({ store, now }: Mall, to: Addressee, m_sub_type: number, payload: string) =>
  store.serviceNotices.create({
    ...to,
    m_type: 3,
    m_sub_type,
    timestamp: Math.floor(now() / 1000),
    title: noticeTitles[m_sub_type],
    payload,
  })

/** The mall itself tells a shop that it has been paid. */
export const tellPaid = (mall: Mall, order: Order) =>
  keepNotice(
    mall,
    shopOf(order),
    noticeKinds.trade,
    JSON.stringify({ ...returnBaseNoticeFromOrder(order), message: '买家已付款' }),
  )
