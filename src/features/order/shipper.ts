import { findEntry } from '@/common/useDirectory'
import { buyer, owner } from '@/common/session'
import type { OrderRecord } from './records'

type Shipped = Pick<OrderRecord, 'deliver_user_id' | 'deliver_user_type' | 'supplier_id'>

/** The name of who has shipped an order; nothing when that is not known. */
export async function findShipperName(order: Shipped): Promise<string | undefined> {
  const { deliver_user_id: id = 0, deliver_user_type: type = 0, supplier_id } = order
  // A buyer ships as the order's supplier only.
  if (type === buyer && !supplier_id) return
  const found = await findEntry({ type, id })
  return found && (found.name || `${type === owner ? '店铺' : '用户'}${id}`)
}
