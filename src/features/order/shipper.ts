import { apiaxios } from '@/common/request'
import type { ShopRecord, UserRecord } from '@/common/session'
import type { OrderRecord } from './records'

type Shipped = Pick<OrderRecord, 'deliver_user_id' | 'deliver_user_type' | 'supplier_id'>
type Found = { reshopuser?: UserRecord; reshop?: ShopRecord; reshop_goods?: UserRecord }

const personName = (user?: UserRecord) => user && (user.nickname || user.username || `用户${user.ID}`)

/** Where each kind of shipper is asked for, by `deliver_user_type`, and how they are called. */
const kinds: Record<number, { url: string; name: (found: Found) => string | undefined }> = {
  1: { url: '/shopuser/findSimpleShopUser', name: ({ reshopuser }) => personName(reshopuser) },
  2: { url: '/shop/findShop', name: ({ reshop }) => reshop && (reshop.name || `店铺${reshop.ID}`) },
  3: {
    url: '/shop_assistant/findSimpleShop_assistant',
    name: ({ reshop_goods }) => personName(reshop_goods),
  },
}

/** The name of who has shipped an order; nothing when that is not known. */
export async function findShipperName(order: Shipped): Promise<string | undefined> {
  const { deliver_user_id: ID, deliver_user_type = 0, supplier_id } = order
  const kind = kinds[deliver_user_type]
  if (!kind || !ID || (deliver_user_type === 1 && !supplier_id)) return
  const reply = await apiaxios<Found>({ url: kind.url, data: { ID }, hideToast: true })
  return reply.ok ? kind.name(reply.data) : undefined
}
