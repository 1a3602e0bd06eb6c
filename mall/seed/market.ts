import { settings } from '../../src/store/settings'
import { goods } from './goods'

const sellable = goods.filter(({ status, isOnSale, city_name }) => status === 2 && isOnSale && !city_name)

export const chains = [
  { ID: 1, name: '鲜果合伙人', shop_id: 301, shop_name: '果然鲜生', version_id: 1, icon: 'orange' },
  { ID: 2, name: '好茶分享官', shop_id: 305, shop_name: '云栖茶舍', version_id: 1, icon: 'teapot' },
].map(({ icon, ...chain }) => ({
  ...chain,
  icon: `/pictures/icon/${icon}.svg`,
  cover: `/pictures/goods/${icon}-0.svg`,
  explain: '买过的好物推荐给朋友，朋友下单你有返现。',
}))

/** Under which a buyer buys and shares in a chain; `father` is the key of who brought them, 0 for the shop itself. */
export const chainKeys = [
  { user_id: 5, father: 0, name: '我的果园' },
  { user_id: 5, father: 0, name: '办公室拼单' },
  { user_id: 6, father: 1, name: '阿屿的果篮' },
  { user_id: 21, father: 1, name: '周末水果局' },
  { user_id: 22, father: 1, name: '柚子研究会' },
  { user_id: 23, father: 1, name: '老陈家的果盘' },
  { user_id: 24, father: 0, name: 'Momo的果汁店' },
].map((key, index) => ({
  ...key,
  ID: index + 1,
  chain_id: chains[0].ID,
  version_id: 1,
  icon: chains[0].icon,
}))

/** Goods that a chain's members spread. */
export const chainGoods = chains.flatMap(chain =>
  sellable
    .filter(({ ShopID }) => ShopID === chain.shop_id)
    .map(item => ({
      ...item,
      goods_id: item.ID,
      goods_img: item.GoodsBannerImgs,
      price: item.marketPrice,
      chain_id: chain.ID,
      icon: chain.icon,
      status: 1,
      Sale: 1,
    })),
)

export const newUserGifts = [
  {
    ID: 1,
    is_on: true,
    sign_writing: '新人积分签到礼',
    sign_img: '/pictures/goods/pouch-1.svg',
    video_url: `${settings.webOrigin}/static/video/act.mp4`,
    integral_id: 1,
    goods_id: sellable[0].ID,
    rebate: 100,
    sign_integral_number: 20,
    watch_time: 5,
  },
]
