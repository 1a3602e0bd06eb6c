import { settings } from '@/store/settings'

// The tax service has no statements to ask for yet: these show what the page will say.

/** Amounts in cents. */
export const totals = {
  '收到税前佣金总额:': 128650,
  '实际收到佣金总额:': 115785,
  '企业申报纳税总额:': 12865,
}

export const statements = [
  {
    ID: 1,
    name: '小满',
    commission: 128650,
    declared: 1,
    date: '2026-06-30',
    hasContract: true,
    picture: `${settings.pictureHost}/avatar/face-1.svg`,
  },
]

export const orders = [
  {
    orderID: '202606180000301',
    name: '红富士苹果礼盒',
    sku: '规格：8枚装',
    price: 5990,
    num: 2,
    freight: 600,
    thumb: `${settings.pictureHost}/goods/apple-3.svg`,
  },
]
