/** A member's place in a chain, with what they and their team have done. Amounts are in cents. */
export interface ChainMember {
  ID: number
  user_id: number
  chain_id: number
  /** The place itself: below it stand those whom the member has brought. */
  chain_key_id: number
  nickname: string
  avatar: string
  created_at: string
  team_count: number
  paid: number
  team_total: number
  income: number
  on_income: number
  /** Of the asking member in a version-3 chain. */
  flag?: number
  identity_name?: string
  is_use?: boolean
  proportion?: number
}

/** A whole chain in figures. */
export interface ChainSums {
  Sumcount: number
  Sumpaid: number
  Sumincome: number
  Sumonincome: number
  Mintime: string
  Shop_head_img: string
}

/** An order of a member. */
export interface ChainPurchase {
  ID: number
  order_id: string
  name: string
  sku_name: string
  sku_thumb: string
  GoodsBannerImgs: string
  price: number
  total: number
  freight: number
}

/** What somebody has earned on an order, as the first or the second level above its buyer. */
export interface ChainEarning {
  ID: number
  order_id: string
  name?: string
  sku_name: string
  sku_thumb: string
  GoodsBannerImgs: string
  conditional_money: number
  fir_level_money: number
  sec_level_money: number
  is_money: boolean
}

/** A specification that was sold through a member. */
export interface ChainSale {
  /** Of the goods. */
  name?: string
  sku_thumb: string
  skuName: string
  sum_total: number
  sum_total_fee: number
  price: number
  first_proportion: number
  second_proportion: number
  sum_money: number
}

/** An order that has raised what its buyer may earn. */
export interface ChainQuota {
  name: string
  GoodsBannerImgs: string
  sku_thumb: string
  real_money: number
  cashback_number: number
}
