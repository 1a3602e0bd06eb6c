import { apiaxios, type Reply } from '@/common/request'
import type { Parameters } from '@/runtime/address'

export interface Category {
  ID: number
  name: string
  parentId?: number
  sort?: number
  isIndexShow?: boolean
  icon?: string
  level?: number
  /** Whose it is; 0 is the mall. */
  ShopID?: number
}

export type AskCategories = (filter?: Parameters) => Promise<Reply<{ list?: Category[] | null }>>

// The grids show that they wait, so these requests need no loading indicator.
const ask = (url: string, data?: Parameters) =>
  apiaxios<{ list?: Category[] | null }>({ url: `/categories/${url}`, data })

export const getCategoriesList = (filter?: Parameters) => ask('getCategoriesList', filter)
export const getCategoriesRecommendList = (filter?: Parameters) => ask('getCategoriesRecommendList', filter)

/** These very categories. */
export const getCategoriesByIDs = (ids: string) => ask('getCategoriesByIDs', { ids })

const gridSize = 15

/** The categories that a grid has room for; with "more", its last cell leads to the others. */
export function gridCells(categories: Category[], more: boolean) {
  return categories.slice(0, more && categories.length > gridSize ? gridSize - 1 : gridSize)
}
