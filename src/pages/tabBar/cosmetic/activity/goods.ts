import type { PageOf, Paging } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import type { GoodsCard } from '@/features/goods/card'
import { getGoodsList, onOffer } from '@/features/goods/categoryGoods'
import type { GoodsRecord } from '@/features/goods/records'

/** The goods that take part in the promotion. */
const promoted = { pageSize: 10, ...onOffer, IsOper: true }
const getPage = (page: number) => getGoodsList({ page, ...promoted })

/** The boxes at the top need the server's first two pages at once; from then on one follows another. */
export async function getPromotedGoods({ page }: Paging): Promise<Reply<PageOf<GoodsCard>>> {
  if (page > 1) return getPage(page + 1)
  const [first, second] = await Promise.all([getPage(1), getPage(2)])
  if (!first.ok) return first
  if (!second.ok) return second
  return { ok: true, data: { list: [first, second].flatMap(({ data }) => data.list ?? []) } }
}

/** A price of which points may pay a part, one point a cent. */
export function priceParts({
  marketPrice,
  max_value: points = 0,
}: Pick<GoodsRecord, 'marketPrice' | 'max_value'>) {
  return { cents: Math.max(0, marketPrice - points), points: points ? `+${points}积分` : '' }
}
