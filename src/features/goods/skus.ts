import { apiaxios } from '@/common/request'
import type { SkuRecord } from './records'

/** The specifications of an item as its shop sells them now; nothing when that can't be known. */
export async function findSkus(goodsID: number) {
  const reply = await apiaxios<{ list?: SkuRecord[] }>({
    url: '/Sk/getSkuList',
    data: { goodsID },
    hideToast: true,
  })
  return reply.ok ? (reply.data.list ?? []) : undefined
}
