import { expect, it } from 'vitest'
import { buildAddress } from '@/runtime/address'
import { quickSignIn, registration, signInPage } from './hosts'
import { readShare } from '@/features/sharing/share'
import { homeTab, loginSkipTarget } from './signInTarget'

const goods = { goodsid: '7', userid: '5', shopid: '301', chainid: '2', chainkeyid: '9' }

it.each([
  [signInPage, {}, '/pages/tabBar/home/home'],
  [signInPage, { shopid: '301', sharephone: '13800000001' }, '/pages/tabBar/home/home'],
  [
    signInPage,
    { from: 'shareShop', shopid: '301', diy: 'true' },
    '/pages/shop/shophome/jingdongs?shopid=301',
  ],
  [
    signInPage,
    { from: 'x', shopid: '301', couponid: '3' },
    '/pages/shop/shophome/shophome?shopid=301&diy=false',
  ],
  [signInPage, { ...goods, couponid: '3' }, '/pages/user/coupon/coupondetails?id=3&from=login&userid=5'],
  [signInPage, goods, '/pages/goods/goods?id=7&shareid=5&shopid=301'],
  [signInPage, { goodsid: '7', isfast: '1' }, '/pages/goods/goods?id=7&isfast=true'],
  [signInPage, { goodsid: '7', isfast: 'false' }, '/pages/goods/goods?id=7'],
  [quickSignIn, goods, '/pages/goods/goods?id=7&shareid=5&shopid=301&chainid=2&chainkeyid=9'],
  [registration, { ...goods, isfast: 'true' }, '/pages/goods/goods?id=7&shareid=5&shopid=301'],
  [registration, { goodsid: '7', uid: '5' }, '/pages/goods/goods?id=7&shareid=5'],
  [signInPage, { chainid: '2', chainkeyid: '9', cfu: '5' }, '/pages/aggregatedlink/myinfo?id=2&chainkeyid=9'],
  [quickSignIn, { chainid: '2', chainkeyid: '9' }, '/pages/aggregatedlink/myinfo?id=2'],
  [signInPage, { cfu: '5' }, '/pages/aggregatedlink/mygoods?cfu=5&from=login'],
  [signInPage, { fromaggregatedgoods: 'true', linkid: '4' }, '/pages/aggregatedlink/aggregatedgoods?id=4'],
  [quickSignIn, { fromaggregatedgoods: 'true', linkid: '4' }, '/pages/tabBar/home/home'],
])('%# leads %o on', (host, query, address) => {
  const { path, query: told } = loginSkipTarget(readShare(query), host.target, homeTab)
  expect(buildAddress(path, told)).toBe(address)
})
