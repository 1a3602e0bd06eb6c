/*
 * Describes the record of an item and the form that edits it. Small builders each make one kind of
 * field, and documentFields puts them together, with one entry for each key of GoodsDocument. A
 * required field gets a check from its builder; most others accept being left empty.
 */
import { filled, wholeNumber } from '@/common/form/checks'
import type { Fields } from '@/common/form/useForm'
import type { Photo } from '@/common/photos'

/** An item as the document store describes it. */
export interface GoodsDocument {
  name: string
  goods_sn: string
  category_id: string
  service: string
  keywords: string
  goods_desc: string
  goods_thumb: string
  goods_banner_imgs: Photo[]
  goods_details_imgs: Photo[]
  /**
   * The counts are kept as strings, as they are typed; wholeNumber checks them.
   */
  remain_count: string
  month_sell_count: string
  total_sell_count: string
  comment_count: string
  is_real: boolean
  isOnSale: boolean
  is_alone_sale: boolean
  is_best: boolean
  is_new: boolean
  is_hot: boolean
  add_date: string
  last_modify_date: string
  seller_note: string
}

/**
 * `required` both marks the field and gives it a check, whose message is made from the label: '名称'
 * gives '请填写名称'.
 */
const text = (label: string, placeholder: string, required = false) => ({
  value: '',
  label,
  placeholder,
  required,
  check: required ? filled(`请填写${label}`) : undefined,
})
/**
 * The later `check` replaces the one that `text` has set, so a count must be a whole number and
 * not merely filled.
 */
const count = (label: string) => ({
  ...text(label, label, true),
  inputmode: 'numeric' as const,
  check: wholeNumber(`请填写${label}`),
})
/**
 * The name serves as both value and text, so renaming an option also changes what is stored.
 */
const choice = (label: string, required = false) => ({
  value: '',
  label,
  control: 'picker' as const,
  required,
  options: ['服装', '化妆品', '玩具', '零食'].map(name => ({ value: name, text: name })),
  check: required ? filled(`请选择${label}`) : undefined,
})
const flag = (label: string) => ({ value: false, label, control: 'switch' as const })
const photos = (label: string) => ({ value: [], label, control: 'photos' as const, most: 9 })
/**
 * The browser gives such a value as local date and time without a time zone.
 */
const moment = (label: string) => ({ value: '', label, type: 'datetime-local' })

/**
 * Wants a scheme with '://', or a start of '/', './' or '@/', followed directly by something other
 * than a space. './a.png' passes and 'a.png' does not. Only the form is judged, not whether a
 * picture is there.
 */
const isAddress = (address: string) => /^([a-z]+:\/\/|\.?\/|@\/)\S/i.test(address.trim())

export const documentFields: Fields<GoodsDocument> = {
  name: text('名称', '商品名称', true),
  goods_sn: text('货号', '商品的唯一货号', true),
  category_id: choice('分类', true),
  service: choice('服务'),
  keywords: text('关键字', '商品关键字，为搜索引擎收录使用'),
  goods_desc: text('详细描述', '商品详细描述'),
  goods_thumb: {
    ...text('缩略图地址', '商品缩略图，用于在列表或搜索结果中预览显示'),
    // An empty address passes, since the thumbnail isn't required; spaces alone count as empty.
    check: address => (!address.trim() || isAddress(address) ? undefined : '缩略图地址格式不正确'),
  },
  goods_banner_imgs: photos('商品轮播图'),
  goods_details_imgs: photos('商品详情图'),
  remain_count: count('库存数量'),
  month_sell_count: count('月销量'),
  total_sell_count: count('总销量'),
  comment_count: count('累计评论数'),
  is_real: flag('是否为实物'),
  isOnSale: flag('是否上架'),
  is_alone_sale: flag('是否单独销售'),
  is_best: flag('是否精品'),
  is_new: flag('是否新品'),
  is_hot: flag('是否热销'),
  add_date: moment('上架时间'),
  last_modify_date: moment('最后修改时间'),
  seller_note: text('上架备注', '商家备注，仅商家可见'),
}
