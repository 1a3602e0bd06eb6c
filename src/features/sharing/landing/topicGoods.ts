import { apiaxios } from '@/common/request'
import { findGoods } from '@/features/goods/categoryGoods'
import type { GoodsRecord } from '@/features/goods/records'

const quietly = { hideToast: true }

export async function findGoodsTogether(ids: number[]) {
  const reply = await apiaxios<{ list?: GoodsRecord[] }>({
    url: '/shop_goods/getShop_goodsList',
    data: { ids: ids.join() },
    ...quietly,
  })
  return (reply.ok && reply.data.list) || []
}

/** A goods item that can't be had leaves the others as they are. */
export async function findGoodsSingly(ids: number[]) {
  const replies = await Promise.all([...new Set(ids)].map(ID => findGoods(ID, quietly)))
  return replies.flatMap(reply => (reply.ok && reply.data.reshop_goods) || [])
}
