import { buyer, signedIn } from '@/common/session'
import type { OrderRecord, Side } from './records'

type Sided = Pick<OrderRecord, 'userID' | 'ShopID' | 'supplier_id'>

/** The side from which the signed-in user sees an order; nothing for a stranger. Equal ids of other kinds don't count. */
export function sideOn(order: Sided): Side | undefined {
  const { uid, userType, shopID } = signedIn() ?? {}
  if (!uid || !userType) return
  if (userType !== buyer) return shopID && order.ShopID === shopID ? 'shop' : undefined
  if (order.userID === uid) return 'buyer'
  return order.supplier_id === uid ? 'supplier' : undefined
}

/** The side of whoever opens a page that buyers share with shops. */
export const ownSide = (): Side => (signedIn()?.userType === buyer ? 'buyer' : 'shop')
