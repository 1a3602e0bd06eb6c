export interface StoreType {
  store_type: number
  title: string
  note: string
  /** 1 belongs to a person, 2 to a company. */
  shop_type: 1 | 2
}

interface StoreGroup {
  title: string
  note: string
  types: StoreType[]
}

/** Who may open a shop, and as what. */
export const storeGroups: StoreGroup[] = [
  {
    title: '个人店',
    note: '低门槛极速开店',
    types: [{ store_type: 2, title: '个体工商户', note: '有营业执照，想以个体工商户身份开店', shop_type: 1 }],
  },
  {
    title: '企业店',
    note: '适用于企业入驻，需提供企业营业执照等',
    types: [
      {
        store_type: 3,
        title: '普通企业店',
        note: '以企业主体开店且无自有品牌或品牌授权可申请',
        shop_type: 2,
      },
      { store_type: 4, title: '旗舰店', note: '自有品牌或持有品牌一级独占授权书可申请', shop_type: 2 },
      { store_type: 5, title: '专卖店', note: '自有品牌或持有品牌一/二级授权书可申请', shop_type: 2 },
      { store_type: 6, title: '专营店', note: '想经营一个及以上品牌可申请', shop_type: 2 },
    ],
  },
]

/** Shops without a licence are of type 1: there are some, but no new ones. */
export const isKnownType = (store_type?: number) =>
  store_type === 1 || storeGroups.some(({ types }) => types.some(type => type.store_type === store_type))
