import { apiaxios, type RequestOptions } from '@/common/request'

type Flag = boolean | number | string | null

/** A home that a shop built from ready parts. */
export interface HomePageEdition {
  /** The shop opens at it. */
  shop_use?: Flag
  /** The standard home hands over to it. */
  app_use?: Flag
  top_img?: string
  header_position?: Flag
  search_color?: string
  sea_code_color?: string
  search_chamfer?: number
  cate_color?: string
  cate_code_color?: string
  /** Addresses joined by commas, as the links beside them. */
  banner_imgs?: string
  banner_url?: string
  banner_chamfer?: number
  /** The numbers of the blocks in their order. */
  position?: string
  /** Three goods to a row instead of two. */
  list_type?: Flag
  /** Ids joined by commas, as the two below. */
  goods_id?: string
  categories_id?: string
  central_navigation_id?: string
}

/** Nothing for a shop that has not begun to build one. */
export const findEdition = (shop_id: number | string, texts: Partial<RequestOptions> = {}) =>
  apiaxios<{ reedition?: HomePageEdition | '' | null }>({
    url: '/home_pagex/findHomePageX',
    data: { shop_id },
    ...texts,
  })
