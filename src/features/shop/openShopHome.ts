import { apiaxios } from '@/common/request'
import type { ShopRecord } from '@/common/session'
import { hideLoading, showLoading } from '@/runtime/feedback'
import { open, topPage } from '@/runtime/stack'
import { findShop } from './shopInfo'

type Numeric = number | string

/** How a shop has built its home, as far as the way there needs it. */
interface HomePageEdition {
  shop_use?: boolean | number
}

const isFlagship = ({ shop_type, store_type }: Pick<ShopRecord, 'shop_type' | 'store_type'>) =>
  Number(shop_type) === 2 && Number(store_type) === 4

/** The home of a shop that has not built one of its own. */
async function readyMadeHome(shop: Numeric) {
  const reply = await findShop({ ID: shop, is_admin: true }, {})
  if (!reply.ok || !reply.data.reshop) return
  return isFlagship(reply.data.reshop)
    ? { path: '/pages/shop/shophome/jingdongs', query: { shopid: shop, flagship: true } }
    : { path: '/pages/shop/shophome/samehome', query: { shopid: shop } }
}

async function homeOf(shop: Numeric) {
  const reply = await apiaxios<{ reedition?: HomePageEdition | '' | null }>({
    url: '/home_pagex/findHomePageX',
    data: { shop_id: shop },
  })
  if (!reply.ok) return
  const { reedition } = reply.data
  return reedition && !reedition.shop_use
    ? readyMadeHome(shop)
    : { path: '/pages/shop/shophome/apphome', query: { id: shop, shopcss: true } }
}

/** How long a tap may go unanswered before it shows that it was felt. */
const patience = 400
let isOnTheWay = false

/** Opens a shop at the home that it has chosen, unless the user has moved on meanwhile. */
export async function openShopHome(shop: Numeric) {
  if (isOnTheWay) return
  isOnTheWay = true
  const from = topPage()
  let isSlow = false
  const slow = setTimeout(() => {
    isSlow = true
    showLoading()
  }, patience)
  try {
    const home = await homeOf(shop)
    if (home && topPage() === from) open(home.path, home.query)
  } finally {
    clearTimeout(slow)
    if (isSlow) hideLoading()
    isOnTheWay = false
  }
}
