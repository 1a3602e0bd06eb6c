import { hideLoading, showLoading } from '@/runtime/feedback'
import { layers, open, type Page, topPage } from '@/runtime/stack'
import { findShopHome, type HomeRule } from './shopHome'

/** Milliseconds before a loading indicator shows. */
const patience = 400
/** The shop that was tapped last, and where; another one takes its place. */
let wanted: { shop: number | string; from: Page | undefined } | undefined

/** Opens a shop at its home, unless the user has moved on or chosen another one meanwhile. */
export async function openShopHome(shop: number | string, by?: HomeRule) {
  const from = topPage()
  const known = layers.length
  if (wanted?.shop === shop && wanted.from === from) return
  const mine = (wanted = { shop, from })
  // A question that is put meanwhile would stand over the shop.
  const isWanted = () => wanted === mine && topPage() === from && layers.length <= known
  const slow = setTimeout(() => isWanted() && showLoading(), patience)
  try {
    const home = await findShopHome(shop, by)
    if (home && isWanted()) open(home.path, home.query)
  } finally {
    clearTimeout(slow)
    if (wanted === mine) {
      wanted = undefined
      hideLoading()
    }
  }
}
