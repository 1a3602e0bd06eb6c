import type { Row, TableOf } from '../../store'

/** How a shop has built its home. */
interface ShopEdition extends Row {
  shop_id: number
  shop_use: boolean
  app_use: boolean
  top_img: string
  header_position: number
  search_color: string
  sea_code_color: string
  search_chamfer: number
  cate_color: string
  cate_code_color: string
  banner_imgs: string
  banner_url: string
  banner_chamfer: number
  position: string
  list_type: number
  goods_id: string
  categories_id: string
  central_navigation_id: string
}

interface NavigationEntry extends Row {
  name: string
  icon: string
  universal_id: number
}

/** A picture that takes its turn at the head of a shop's home. */
interface ShopBanner extends Row {
  shop_id: number
  status: number
  banner_file: string
  bg_color: string
  /** Without the mall's own address, which is known when it is asked. */
  open_url: string
}

/** A shop's own pictures, colours and goods in one of the eight patterns. */
interface Decoration extends Row {
  shop_id: number
  is_use: number
  form_work_ID: number
  navi_text: string
  navi_bgc: string
  top_img: string
  top_img_id: string
  banner: string
  banner_id: string
  top_title: string
  page_bgc: string
  good_bgc: string
  info_bgc: string
  info_text_bgc: string
  top_price_text: string
  good_price_bgc: string
  btn_bgc: string
  btn_text: string
  top_goods_ID: string
  con_img: string
  bo_tm_img_id: string
  bo_tm_title: string
  bo_tm_page_bgc: string
  bo_tm_good_bgc: string
  bo_tm_info_bgc: string
  bo_tm_info_text_bgc: string
  price_text: string
  price_column_bgc: string
  priceBgc: string
  bo_tm_btn_bgc: string
  bo_tm_btn_text: string
  bo_tm_goods_ID: string
}

interface DiyPart extends Row {
  shop_id: number
  types: string
  color_arr: string
  img_url: string
  category: string
  class_img: string
  good_ids: string
  long_img: string
}

/** A home that a shop composed freely; its blocks stand in `components` as JSON text. */
interface ComposedPage extends Row {
  shop_id: number
  status: number
  components: string
}

export const storefrontTables = (tableOf: TableOf) => ({
  shopEditions: tableOf<ShopEdition>(),
  navigationEntries: tableOf<NavigationEntry>(),
  shopBanners: tableOf<ShopBanner>(),
  decorations: tableOf<Decoration>(),
  diyParts: tableOf<DiyPart>(),
  composedPages: tableOf<ComposedPage>(),
})
