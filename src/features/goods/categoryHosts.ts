import type { Parameters } from '@/runtime/address'
import {
  type AskCategories,
  type Category,
  getCategoriesList,
  getCategoriesRecommendList,
} from './categories'

/** What distinguishes the category tabs of one page from those of another. */
export interface CategoryHost {
  first: Category
  /** Sent with every request for categories. */
  scope?: Parameters
  /** The tabs are the children of this category; without it they are the first level. */
  parentId?: number
  /** Which of the answered categories become tabs, in their order. */
  tabs: (rows: Category[]) => Category[]
  /** The same for the cells under a tab. */
  cells: (rows: Category[]) => Category[]
  /** What stands in the grid of the first tab. */
  firstGrid: 'children' | 'recommended' | 'none'
  /** Answers the categories below `parentId`, or the first level without it; by default the main server's. */
  load?: AskCategories
  /** Answers the recommended categories. */
  recommended?: () => ReturnType<AskCategories>
  /** The page with the goods of a category, and what it needs to know besides; by default the mall's own list. */
  goodsPath?: string
  goodsQuery?: Parameters
  /** How the cell looks that stands in for the categories beyond the grid. */
  more?: 'picture' | 'text'
  /** The cells are names without pictures, to leave the screen to the goods. */
  compact?: boolean
}

const shown = (rows: Category[]) => rows.filter(row => row.isIndexShow)
const shownBySort = (rows: Category[]) => shown(rows).sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0))
const highestFirst = (rows: Category[]) => shownBySort(rows).reverse()

const medical = ['医美', '医药', '中药']
const shownButMedical = (rows: Category[]) => shownBySort(rows).filter(row => !medical.includes(row.name))

const recommended: Category = { ID: 0, name: '推荐' }
const service: Category = { ID: 1207, name: '全部' }
const platform = { IsShop: true, ShopID: 0 }

export const home: CategoryHost = {
  first: recommended,
  scope: platform,
  tabs: shownButMedical,
  cells: highestFirst,
  firstGrid: 'none',
  more: 'picture',
}

export const services: CategoryHost = {
  first: service,
  scope: platform,
  parentId: service.ID,
  tabs: shownBySort,
  cells: highestFirst,
  firstGrid: 'children',
  more: 'picture',
}

export const otherHome: CategoryHost = {
  first: recommended,
  tabs: rows => rows,
  cells: highestFirst,
  firstGrid: 'recommended',
  more: 'text',
}

/** What a flagship shop sells, by its own categories. */
export const flagship = (shop: number): CategoryHost => ({
  first: recommended,
  tabs: shownBySort,
  cells: highestFirst,
  firstGrid: 'recommended',
  more: 'picture',
  load: ({ parentId, ...filter } = {}) => getCategoriesList({ ...filter, ShopID: shop, first_id: parentId }),
  recommended: () => getCategoriesRecommendList({ ShopID: shop }),
  goodsPath: '/pages/goods/goods-list/shopgoods-list',
  goodsQuery: { shopid: shop },
})

/** An activity shows all categories, or the children of its own one in the order of the server. */
export function activity(category?: number): CategoryHost {
  return {
    first: recommended,
    compact: true,
    ...(category
      ? { parentId: category, tabs: shown, cells: shown, firstGrid: 'none' }
      : { tabs: shownButMedical, cells: highestFirst, firstGrid: 'recommended' }),
  }
}
