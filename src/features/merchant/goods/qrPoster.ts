/*
 * Lays out a poster from top to bottom: the shop's name and host, a QR code of the given link, and
 * lines of advertising around a picture. Settings and operator are read at each call, so a later
 * change shows on the next poster. operator.website must be an absolute address, or new URL throws
 * and no poster is made.
 */
import { type PosterBoard, type PosterView, posterWidth } from '@/features/sharing/posterBoard'
import { settings } from '@/store/settings'
import { operator } from '@/store/operator'

/**
 * What a caller of `line` may set: the text view without the four properties that `line` fixes
 * itself.
 */
type Words = Omit<Extract<PosterView, { type: 'text' }>, 'type' | 'left' | 'width' | 'textAlign'>

/**
 * Spans the full width, so that centring the text centres it on the poster.
 */
const line = (words: Words): PosterView => ({
  type: 'text',
  left: 0,
  width: posterWidth,
  textAlign: 'center',
  ...words,
})

/** A poster that leads to the quick purchase of one item. */
export const qrPoster = (link: string): PosterBoard => ({
  height: 1080,
  views: [
    line({ text: settings.appName, top: 44, height: 60, fontSize: 44, bold: true }),
    line({ text: new URL(operator.website).host, top: 104, height: 40, fontSize: 24, color: '#5a5d63' }),
    { type: 'qrcode', text: link, left: 175, top: 176, width: 320, height: 320 },
    line({ text: '扫码购买', top: 512, height: 48, fontSize: 30 }),
    line({ text: '注册购买享大量福利', top: 596, height: 48, fontSize: 32, bold: true, color: '#d81e06' }),
    { type: 'image', src: operator.activityPicture, left: 35, top: 656, width: 600, height: 180 },
    line({ text: '签到、消费积分抵现金', top: 844, height: 44, fontSize: 26, color: '#5a5d63' }),
    line({ text: '精品优选 · 大家身边的网上购物平台', top: 920, height: 48, fontSize: 30, bold: true }),
    line({ text: `咨询电话 ${operator.hotline}`, top: 976, height: 44, fontSize: 26, color: '#5a5d63' }),
  ],
})
