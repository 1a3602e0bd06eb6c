import { groundForWhite } from '@/common/contrast'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import type { GoodsCard } from '@/features/goods/card'
import type { CardLayout } from '@/features/goods/cardTexts'
import type { CategoryHost } from '@/features/goods/categoryHosts'
import type { Parameters } from '@/runtime/address'

/** A picture at the head of a mall, which lends the top its colour. */
export interface MallBanner {
  picture: string
  colour: string
  /** A web link to a page of the app. */
  link?: string
}

export type LoadGoods = (filter: Paging & Parameters) => Promise<Reply<PageOf<GoodsCard>>>

/** A mall inside the mall: its categories, pictures and goods; the page around it shows them all alike. */
export interface MallHost {
  /** Without one, the page around it has a title bar of its own. */
  title?: string
  /** Its own title leads back to the page before. */
  hasBack?: boolean
  /** Of the top, as long as no banner gives it another. */
  colour?: string
  categories: CategoryHost
  /** Nothing when they could not be had. */
  banners: () => Promise<MallBanner[] | undefined>
  goods: LoadGoods
  /** What a category without goods shows instead; by default it stays empty. */
  otherGoods?: LoadGoods
  /** Goods that stand before all others. */
  chosen?: () => Promise<GoodsCard[]>
  layout?: CardLayout
}

export const mallTeal = groundForWhite('#4abfbd')
