import { hideLoading, showLoading } from '@/runtime/feedback'
import { open, topPage } from '@/runtime/stack'
import { findShopHome, type HomeRule } from './shopHome'

/** Milliseconds before a loading indicator shows. */
const patience = 400
let isOnTheWay = false

/** Opens a shop at its home, unless the user has moved on meanwhile. */
export async function openShopHome(shop: number | string, by?: HomeRule) {
  if (isOnTheWay) return
  isOnTheWay = true
  const from = topPage()
  let isSlow = false
  const slow = setTimeout(() => {
    isSlow = true
    showLoading()
  }, patience)
  try {
    const home = await findShopHome(shop, by)
    if (home && topPage() === from) open(home.path, home.query)
  } finally {
    clearTimeout(slow)
    if (isSlow) hideLoading()
    isOnTheWay = false
  }
}
