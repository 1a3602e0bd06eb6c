import { askMessages } from '@/common/messaging'
import { apiaxios, type RequestOptions } from '@/common/request'
import { buildAddress } from '@/runtime/address'

/** A shop's own pictures, colours and goods in one of eight patterns. */
export interface ShopDecoration {
  ID: number
  is_use?: boolean | number
  form_work_ID?: number
  navi_text?: string
  navi_bgc?: string
  /** Pictures are addresses joined by commas. */
  top_img?: string
  banner?: string
  con_img?: string
  /** Which picture leads to which item, as "item,place" joined by "。". */
  top_img_id?: string
  banner_id?: string
  bo_tm_img_id?: string
  /** Ids joined by commas; one that ends in "。true" is sold for another shop. */
  top_goods_ID?: string
  bo_tm_goods_ID?: string
  top_title?: string
  bo_tm_title?: string
  price_text?: string
  page_bgc?: string
  good_bgc?: string
  info_bgc?: string
  info_text_bgc?: string
  good_price_bgc?: string
  btn_bgc?: string
  btn_text?: string
  bo_tm_page_bgc?: string
  bo_tm_good_bgc?: string
  bo_tm_info_bgc?: string
  bo_tm_info_text_bgc?: string
  priceBgc?: string
  price_column_bgc?: string
  bo_tm_btn_bgc?: string
  bo_tm_btn_text?: string
}

/** One part of a home that a shop put together; its lists are joined by commas. */
export interface DiyPart {
  /** "1" the shop's header, "2" pictures in turn, "3" categories, "4" goods, "5" long pictures. */
  types: string
  category?: string
  img_url?: string
  class_img?: string
  color_arr?: string
  long_img?: string
  good_ids?: string
}

export const getLastUpLoad = (shop_ID: number | string, texts: Partial<RequestOptions> = {}) =>
  apiaxios<{ redecora?: ShopDecoration }>({
    url: '/shop_decoration/getLastUpLoad',
    data: { shop_ID },
    ...texts,
  })

export const isInUse = (decoration?: ShopDecoration) =>
  Boolean(decoration?.ID) && Number(decoration!.is_use) === 1

/** `List` is missing for a shop that has put nothing together. */
export const getDiyList = (shop_id: number | string, texts: Partial<RequestOptions> = { hideToast: true }) =>
  askMessages<{ List?: DiyPart[] | null }>(buildAddress('getDiyList', { shop_id }), {
    method: 'POST',
    ...texts,
  })
