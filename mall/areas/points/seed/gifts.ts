/*
 * Builds the one sign-in gift for new buyers around the first item on offer that has no city name.
 */
import { isOnOffer } from '../../../../src/features/goods/records'
import { goods } from '../../goods/seed/goods'

/**
 * An empty result would make `sellable[0].ID` throw while the module loads.
 */
const sellable = goods.filter(item => isOnOffer(item) && !item.city_name)

export const newUserGifts = [
  {
    ID: 1,
    is_on: true,
    sign_writing: '新人积分签到礼',
    sign_img: '/pictures/goods/pouch-1.svg',
    video_url: '/static/video/act.mp4',
    integral_id: 1,
    goods_id: sellable[0].ID,
    rebate: 100,
    sign_integral_number: 20,
    watch_time: 5,
  },
]
