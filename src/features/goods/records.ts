/** The `status` of goods that the operator lets be sold. */
export const approved = 2

/** A goods item as the servers send it. Money is in cents. */
export interface GoodsRecord {
  ID: number
  name: string
  goodsSn?: string
  cateGoryID?: number
  /** Name of its category. */
  cate_gory_name?: string
  keywords?: string
  goodsDesc?: string
  /** Addresses joined by commas; the first is the thumbnail. */
  GoodsBannerImgs?: string
  /** A video in the first place of the banner. */
  goods_banner_videos?: string
  /** Addresses joined by commas. */
  goodsDetailsImgs?: string
  /** The introduction in the floating player. */
  video?: string
  marketPrice: number
  /** Shown struck through; 0 when there is none. */
  virtually_price?: number
  /** 0 is free delivery. */
  freight?: number
  remainCount?: number
  monthSellCount?: number
  totalSellCount?: number
  commentCount?: number
  /** See `approved`. */
  status?: number
  isOnSale?: boolean
  ShopID?: number
  ShopName?: string
  /** 1 is an item that other shops may sell too. */
  public?: number
  /** The supplier who listed the goods for the shop; 0 when there is none. */
  supplierID?: number
  /** The after-sale promise, a value of the dictionary "serves". */
  service?: number | string
  /** Promised hours until shipping. */
  latest_time?: number
  /** Where a service is to be had. */
  city_name?: string
  /** 1 is a service, carried out by the shop's staff. */
  is_serve?: number
  serve_start_time?: string
  serve_end_time?: string
  /** "1" online, "2" offline, "3" both. */
  serve_way?: string
  phone?: string
  /** Place of a service, as JSON text. */
  address?: string
  /** The place in words, when that text names none. */
  diy_adress?: string
  detailed_address?: string
  is_medicine?: boolean | number
  indicative_diseases?: string
  usage_dosage?: string
  effective?: string
  /** Goods that are a document need no delivery address. */
  document_url?: string

  /** Points given for buying. */
  integral_res?: number
  /** Points given back. */
  rebate?: number
  /** The most points that may pay towards the item; one point pays a cent. */
  max_value?: number
  /** A label, a comma and its colour. */
  shopping_guide?: string
}

/** What the chain lists of the marketing service send beside or in place of the fields above. */
export interface ChainGoodsRecord extends GoodsRecord {
  goods_id: number
  icon?: string
  IntegralRes?: number
}

/** One specification of a goods item. */
export interface SkuRecord {
  ID: number
  goodsID: number
  /** The values of up to two dimensions, joined by a comma. */
  skuName: string
  /** The names of the same dimensions, in the same order. */
  skuDescribe: string
  price: number
  purchase_price: number
  Stock: number
  sku_thumb?: string
  ShopID?: number
}

/** Whether anybody can buy an item now, or at least once it is back in stock. */
export const isOnOffer = ({ status, isOnSale }: GoodsRecord) => status === approved && isOnSale === true
