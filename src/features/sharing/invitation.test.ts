import { expect, test } from 'vitest'
import type { Query } from '@/runtime/address'
import { settings } from '@/store/settings'
import { invitationLink, type Inviter } from './invitation'

const friend: Inviter = { isBuyer: true, uid: 9, shop: 301, mobile: '13800000001' }
const owner: Inviter = { ...friend, isBuyer: false }

test.each<[Query, Inviter, string]>([
  [
    { fromaggregatedgoods: 'true', linkid: '7', shopid: '3', userid: '9' },
    friend,
    '#/pages/login/register?fromaggregatedgoods=true&shopid=3&linkid=7',
  ],
  [{ chainid: '5', shopid: '3', userid: '9' }, friend, '#/pages/login/login?shopid=3&userid=9&chainid=5'],
  [{ fromhome: 'true', shopid: '3', sharephone: '138' }, friend, ''],
  [{ fromhome: 'true', shopid: '0' }, friend, ''],
  [{ from: 'myinfo', chainid: '5', userid: '9' }, friend, '#/pages/aggregatedlink/myinfo?id=5'],
  [
    { cfu: '9', userid: '9', shopid: '3' },
    friend,
    '#/pages/aggregatedlink/mygoods?cfu=9&userid=9&shopid=3&from=link',
  ],
  [
    { coupon: '1', couponid: '4', userid: '9', shopid: '3' },
    friend,
    '#/pages/user/coupon/coupondetails?id=4&userid=9&shopid=3&from=link',
  ],
  [
    { goodsid: '7', shopid: '3', userid: '9', sharephone: '138', chainkeyid: '8' },
    friend,
    '#/pages/goods/goods?id=7&shopid=3&userid=9&sharephone=138&chainkeyid=8',
  ],
  // An owner is not credited: the owner's id also belongs to some buyer.
  [{ goodsid: '7', shopid: '3', userid: '9' }, owner, '#/pages/goods/goods?id=7&shopid=3'],
  [{ fromac: 'true' }, friend, '#/pages/tabBar/cosmetic/activity'],
  [
    { shopid: '3', chainid: '5', sharephone: '138' },
    friend,
    '#/pages/login/login?shopid=3&chainid=5&sharephone=138',
  ],
  [{}, friend, '#/pages/login/login?shopid=301&userid=9'],
  [{}, owner, '#/pages/login/login?shopid=301'],
  [{}, { isBuyer: false }, `#/pages/login/login?shopid=${settings.fallbackShop}`],
])('%j leads to the right place', (query, inviter, link) =>
  expect(invitationLink(query, inviter)).toBe(`${settings.webOrigin}/${link}`),
)
