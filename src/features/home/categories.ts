import { apiaxios } from '@/common/request'
import type { Parameters } from '@/runtime/address'

export interface Category {
  ID: number
  name: string
  parentId?: number
  sort?: number
  isIndexShow?: boolean
  icon?: string
}

// The grids show that they wait, so these requests need no loading indicator.
const ask = (url: string, data?: Parameters) =>
  apiaxios<{ list?: Category[] | null }>({ url: `/categories/${url}`, data, hideLoading: true })

export const getCategoriesList = (filter?: Parameters) => ask('getCategoriesList', filter)
export const getCategoriesRecommendList = () => ask('getCategoriesRecommendList')

/** "手机/数码" is labelled "手机". */
export const categoryLabel = ({ name }: Category) => name.split('/')[0]
