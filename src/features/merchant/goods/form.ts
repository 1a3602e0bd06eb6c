/*
 * Describes the form for a new item and turns what was typed into request bodies. newGoodsFields
 * gives each field its starting value, label, control and check, taking the picker lists from the
 * caller. What was typed then goes through three builders: goodsBody for the item, skuBody for its
 * specification and categoryLink for its place among the categories. The last two need the item's
 * id. The builders check nothing themselves, so they count on the fields' checks having passed.
 */
import { amount, filled, optional, wholeNumber } from '@/common/form/checks'
import type { Fields } from '@/common/form/useForm'
import type { Option } from '@/common/form/options'
import { cents } from '@/common/money'
import type { Photo } from '@/common/photos'
import type { CategoryPath, Level } from './useCategoryPath'

export interface NewGoods extends CategoryPath {
  name: string
  banner: Photo[]
  details: Photo[]
  /**
   * Chosen from the kinds the caller offers, and sent as skuDescribe, while spec becomes skuName.
   */
  spectype: string
  spec: string
  price: string
  /**
   * Goes into both bodies, unlike price, which only skuBody sends.
   */
  marketPrice: string
  goods_desc: string
  remain_count: string
  goods_number: string
  sku_numbers: string
  /**
   * The bodies don't read these photos: skuBody takes its picture as the separate string skuThumb.
   */
  thumb: Photo[]
  /**
   * May stay empty, in which case goodsBody sends 0.
   */
  freight: string
  service: number | undefined
  seller_note: string
}

/**
 * Functions rather than lists, so that a list which arrives after the fields were made can still
 * be offered.
 */
interface Choices {
  categories: (level: Level) => readonly Option<number>[]
  kinds: () => readonly Option<string>[]
  promises: () => readonly Option<number>[]
}

/**
 * `place` counts from 0 and picks the numeral: place 1 gives '二级分类', while place 0 is labelled
 * plain '分类'. Without `missing` there is no check, which is how the third and fourth levels may
 * stay empty.
 */
const category = (place: number, level: Level, { categories }: Choices, missing?: string) => ({
  value: undefined,
  label: place ? `${'一二三四'[place]}级分类` : '分类',
  control: 'picker' as const,
  placeholder: `请选择${'一二三四'[place]}级分类`,
  options: () => categories(level),
  check: missing ? filled(missing) : undefined,
})
const yuan = { inputmode: 'decimal' } as const
/**
 * Fifteen digits stay below the largest integer that a number holds exactly, so
 * Number(remain_count) in skuBody loses nothing.
 */
const count = { inputmode: 'numeric', maxlength: 15 } as const

/** What a shop tells of an item that it wants to sell. */
export const newGoodsFields = (choices: Choices): Fields<NewGoods> => ({
  name: { value: '', label: '商品名称', placeholder: '请填写商品名称', check: filled('未填写商品名称') },
  first: category(0, 'first', choices, '未选择分类'),
  second: category(1, 'second', choices, '未选择最终分类'),
  third: category(2, 'third', choices),
  four: category(3, 'four', choices),
  banner: {
    value: [],
    control: 'photos',
    most: 9,
    label: '商品轮播图',
    check: filled('未上传商品轮播图'),
  },
  details: {
    value: [],
    control: 'photos',
    most: 9,
    label: '商品详情图',
    check: filled('未上传商品详情图'),
  },
  spectype: {
    value: '',
    control: 'picker',
    label: '规格类型',
    placeholder: '请选择规格类型',
    options: choices.kinds,
    check: filled('未选择规格类型'),
  },
  spec: { value: '', label: '规格名称', placeholder: '请填写规格名称', check: filled('未填写规格名称') },
  price: {
    ...yuan,
    value: '',
    label: '商品价格',
    placeholder: '请填写商品价格，单位(元)',
    check: amount('未填写商品价格', { least: 1 }),
  },
  marketPrice: {
    ...yuan,
    value: '',
    label: '市场价格',
    placeholder: '请填写市场价格，单位(元)',
    check: amount('未填写市场价格'),
  },
  goods_desc: {
    value: '',
    label: '详细描述',
    placeholder: '请填写商品详细描述',
    check: filled('未填写商品详情描述'),
  },
  remain_count: {
    ...count,
    value: '',
    label: '库存数量',
    placeholder: '请填写库存数量',
    check: wholeNumber('未填写商品库存数量'),
  },
  goods_number: {
    ...count,
    value: '',
    label: '商品编号',
    placeholder: '请填写商品编号',
    check: filled('未填写商品编号'),
  },
  sku_numbers: {
    ...count,
    value: '',
    label: '规格编号',
    placeholder: '请填写规格编号',
    check: filled('未填写规格编号'),
  },
  thumb: { value: [], control: 'photos', label: '规格缩略图', check: filled('未上传规格缩略图') },
  freight: {
    ...yuan,
    value: '',
    label: '运费',
    placeholder: '请填写邮费,若不填写则为包邮',
    check: optional(amount('')),
  },
  service: {
    value: undefined,
    control: 'picker',
    label: '商品服务',
    placeholder: '请选择商品服务',
    options: choices.promises,
    check: filled('未选择商品服务'),
  },
  seller_note: { value: '', label: '备注', placeholder: '请填写备注(仅商家可见)' },
})

/**
 * What has to be settled before goodsBody can run: the shop, the chosen category with its id and
 * name, and the pictures as strings instead of Photo lists.
 */
interface Stored {
  shop: number
  category: Option<number>
  /** Links joined by commas. */
  banner: string
  details: string
}

/** The item, which carries neither its selling price nor its stock: those are the specification's. */
export const goodsBody = (typed: NewGoods, { shop, category, banner, details }: Stored) => ({
  ShopID: shop,
  name: typed.name.trim(),
  CateGoryID: category.value,
  cate_gory_name: category.text,
  GoodsBannerImgs: banner,
  GoodsDesc: typed.goods_desc.trim(),
  GoodsDetailsImgs: details,
  SellerNote: typed.seller_note.trim(),
  marketPrice: cents(typed.marketPrice),
  service: typed.service,
  freight: cents(typed.freight) ?? 0,
})

/**
 * Strings become numbers here: a stock of '12' is sent as 12. Number('') would be 0, so an empty
 * stock has to be stopped by the field's check and not here.
 */
export const skuBody = (typed: NewGoods, goodsID: number, ShopID: number, skuThumb: string) => ({
  goodsID,
  skuDescribe: typed.spectype,
  skuName: typed.spec.trim(),
  skuThumb,
  price: cents(typed.price),
  Stock: Number(typed.remain_count),
  marketPrice: cents(typed.marketPrice),
  goods_number: typed.goods_number.trim(),
  sku_number: typed.sku_numbers.trim(),
  ShopID,
})

/**
 * A level that isn't chosen is sent as an empty string, because an undefined value would drop its
 * key from JSON. With first 2 and second 22, third_id and forth_id are ''. The level `four` goes
 * out under the key forth_id.
 */
export const categoryLink = ({ first, second, third, four }: CategoryPath, goods_id: number) => ({
  first_id: first ?? '',
  second_id: second ?? '',
  third_id: third ?? '',
  forth_id: four ?? '',
  goods_id,
})
