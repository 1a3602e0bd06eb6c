/*
 * Seeds two kinds of home: single parts for shop 301, and one page of blocks for shop 314. Both
 * take their goods from `offers`, so they follow the seeded goods, and their pictures from the
 * scenes in `looks`.
 */
import type { MallGoods } from '../../goods/tables'
import { looks, scenePicture } from '../looks'
import { ids, offers } from './offers'

/**
 * Gives each part all the fields; it is spread before the part, whose own values then win.
 */
const noPart = { category: '', img_url: '', class_img: '', color_arr: '', long_img: '', good_ids: '' }

/** The home of one shop, put together from single parts. */
export const diyParts = [
  { types: '1', color_arr: looks[301].colours[2] },
  { types: '2', img_url: [0, 1, 2].map(scene => scenePicture(301, scene)).join() },
  {
    types: '3',
    category: '产地直发,当日采摘,坏果包赔,满额包邮',
    class_img: ['apple', 'strawberry', 'orange', 'truck'].map(name => `/pictures/icon/${name}.svg`).join(),
  },
  { types: '4', good_ids: ids(301, 0, 4).join() },
  { types: '5', long_img: scenePicture(301, 2) },
  { types: '4', good_ids: ids(301, 4, 8).join() },
].map((part, index) => ({ ID: index + 1, shop_id: 301, ...noPart, ...part }))

/**
 * Keeps only the first of the comma-separated pictures. Goods without `GoodsBannerImgs` would
 * throw here.
 */
const toItem = ({ ID, name, goodsDesc, marketPrice, GoodsBannerImgs }: MallGoods) => ({
  ID,
  name,
  goodsDesc,
  marketPrice,
  GoodsBannerImgs: GoodsBannerImgs!.split(',')[0],
})

const picture = (scene: number) => ({ url: scenePicture(314, scene) })
/**
 * The list becomes text here and the whole page becomes text again in `components`, so a reader
 * has to parse twice: first the page, then the list of each block.
 */
const block = (components: string, type: number, list: object[], remake = '') => ({
  components,
  type,
  list: JSON.stringify(list),
  remake,
})
/**
 * The blocks below take slices 0 to 3, 3 to 5, 5 to 6 and 6 to 9, so nine goods appear without
 * repeats. With fewer on offer the later blocks get shorter or empty.
 */
const services = offers(314).map(toItem)

/** Homes that shops composed freely, block by block. */
export const composedPages = [
  {
    ID: 1,
    shop_id: 314,
    status: 0,
    components: JSON.stringify([
      block('componenthead', 11, [{ ...picture(0), name: '沪上到家', introduce: '十二区 三百位持证师傅' }]),
      block('componentcategroy', 0, [
        {
          imgurl: '/pictures/icon/broom.svg',
          name: '保洁',
          url: '已选择万能页,跳转地址被替换',
          publiczID: 1,
        },
        { imgurl: '/pictures/icon/wrench.svg', name: '维修', url: '/#/pages/search/search?service=314' },
        { imgurl: '/pictures/icon/paw.svg', name: '宠物', url: '/#/pages/search/search?service=314' },
        { imgurl: '/pictures/icon/truck.svg', name: '搬家', url: '/#/pages/search/search?service=314' },
      ]),
      block('componentmarker', 9, services.slice(0, 3)),
      block('componentimg', 8, [picture(1), picture(2)]),
      block('componentgoods', 4, services.slice(3, 5), '街坊常约'),
      block('componentgoods', 1, services.slice(5, 6)),
      block('componentgoods', 3, services.slice(6, 9)),
      block('componentvideo', 0, [{ url: '/static/video/act.mp4' }]),
    ]),
  },
]
