import { findEntry } from '@/common/useDirectory'
import { buyer, owner, signedIn } from '@/common/session'
import type { OrderRecord } from './records'

type Shipped = Pick<OrderRecord, 'deliver_user_id' | 'deliver_user_type' | 'supplier_id'>

/** Who ships now, as an order names them. */
export function shipper() {
  const { userType, uid, shopID } = signedIn()!
  return { deliver_user_type: userType, deliver_user_id: userType === owner ? shopID : uid }
}

/** The name of who has shipped an order; nothing when that is not known. */
export async function findShipperName(order: Shipped): Promise<string | undefined> {
  const { deliver_user_id: id = 0, deliver_user_type: type = 0, supplier_id } = order
  // A buyer ships as the order's supplier only.
  if (type === buyer && !supplier_id) return
  const found = await findEntry({ type, id })
  return found && (found.name || `${type === owner ? '店铺' : '用户'}${id}`)
}
