import { groundForWhite } from '@/common/contrast'
import type { PageOf, Paging } from '@/common/pagedList'
import type { Reply } from '@/common/request'
import type { GoodsCard } from '@/features/goods/card'
import type { CategoryHost } from '@/features/goods/categoryHosts'

/** A picture at the head of a mall, which lends the top its colour. */
export interface MallBanner {
  picture: string
  colour: string
  /** A web link to a page of the app. */
  link?: string
}

type Goods = (filter: Paging & { first_id?: number }) => Promise<Reply<PageOf<GoodsCard>>>

/** A mall inside the mall: its categories, pictures and goods; the page around it shows them all alike. */
export interface MallHost {
  categories: CategoryHost
  /** Nothing when they could not be had. */
  banners: () => Promise<MallBanner[] | undefined>
  goods: Goods
  /** What a category without goods shows instead. */
  otherGoods: Goods
}

export const mallTeal = groundForWhite('#4abfbd')
