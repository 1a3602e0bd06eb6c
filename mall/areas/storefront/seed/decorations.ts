/*
 * Seeds one decoration for each of eight shops, each in a pattern of its own. `decorate` fills a
 * whole row from the shop's look and its first goods on offer, and `Wishes` holds what differs
 * between shops. Lists inside a row are text: ids are joined by commas, and a picture's link is
 * written as "goods,number", with "。" between links.
 */
import { looks, scenePicture } from '../looks'
import { ids } from './offers'

/** Marks goods that a shop sells for another one. */
const agent = (goods: number) => `${goods}。true`

/**
 * What is left out falls back to empty titles, four goods above and four below, and the pale
 * ground.
 */
interface Wishes {
  topTitle?: string
  bottomTitle?: string
  priceText?: string
  /** How many goods stand above and below. */
  counts?: [number, number]
  /**
   * Goods of other shops, put after the shop's own in the upper list and not counted in `counts`:
   * 1036 is written as "1036。true".
   */
  foreign?: number[]
  /** Its goods stand on its strong colour instead of the pale one. */
  bold?: boolean
  /** Some shops are content with one large picture. */
  plain?: boolean
}

/** A shop's own pictures, colours and goods in one of the eight patterns. */
function decorate(shop_id: number, form_work_ID: number, wishes: Wishes) {
  const [, strong, pale] = looks[shop_id].colours
  const [above, below] = wishes.counts ?? [4, 4]
  const ground = wishes.bold ? strong : pale
  // Counts of [3, 4] fetch seven: three go above and four below. The first four are also linked
  // from the pictures, so the shop needs at least four goods on offer and the counts must add up
  // to four or more.
  const goods = ids(shop_id, 0, above + below)
  return {
    ID: form_work_ID,
    shop_id,
    is_use: 1,
    form_work_ID,
    navi_text: '',
    navi_bgc: '',
    top_img: scenePicture(shop_id, 0),
    top_img_id: `${goods[0]},1`,
    banner: wishes.plain ? '' : [1, 2].map(scene => scenePicture(shop_id, scene)).join(),
    banner_id: `${goods[1]},1。${goods[2]},2`,
    top_title: wishes.topTitle ?? '',
    page_bgc: ground,
    good_bgc: '#ffffff',
    info_bgc: '#222326',
    info_text_bgc: '#5a5d63',
    top_price_text: '',
    good_price_bgc: strong,
    btn_bgc: strong,
    btn_text: '#ffffff',
    top_goods_ID: [...goods.slice(0, above), ...(wishes.foreign ?? []).map(agent)].join(),
    con_img: scenePicture(shop_id, 2),
    bo_tm_img_id: `${goods[3]},1`,
    bo_tm_title: wishes.bottomTitle ?? '',
    bo_tm_page_bgc: ground,
    bo_tm_good_bgc: '#ffffff',
    bo_tm_info_bgc: '#222326',
    bo_tm_info_text_bgc: '#5a5d63',
    price_text: wishes.priceText ?? '',
    price_column_bgc: pale,
    priceBgc: strong,
    bo_tm_btn_bgc: strong,
    bo_tm_btn_text: '#ffffff',
    bo_tm_goods_ID: goods.slice(above).join(),
  }
}

/**
 * The pattern's number is also the row's ID, so using a pattern twice would repeat an ID.
 */
export const decorations = [
  decorate(305, 1, { counts: [3, 4] }),
  decorate(307, 2, { topTitle: '本周主推', bottomTitle: '厨房与客厅', priceText: '到手价', counts: [3, 4] }),
  decorate(308, 3, {
    plain: true,
    topTitle: '店主在穿',
    bottomTitle: '衣橱常备',
    priceText: '上新价',
    counts: [2, 6],
  }),
  decorate(309, 4, { bold: true, topTitle: '今日妆台', bottomTitle: '慢慢养肤', counts: [4, 4] }),
  decorate(310, 5, {
    bold: true,
    plain: true,
    topTitle: '宝宝最爱',
    bottomTitle: '妈妈回购',
    priceText: '会员价',
    counts: [3, 4],
  }),
  decorate(311, 6, { priceText: '小店价', counts: [4, 3], foreign: [1036, 1027] }),
  decorate(312, 7, { plain: true, counts: [4, 4] }),
  decorate(313, 8, { topTitle: '店主荐书', bottomTitle: '纸笔之间', counts: [4, 4] }),
]
