import { hideLoading, questions, showLoading } from '@/runtime/feedback'
import { layers, open, topPage } from '@/runtime/stack'
import { findShopHome, type HomeRule } from './shopHome'

/** Milliseconds before a loading indicator shows. */
const patience = 400
/** Marks the last tap, which takes the place of those before. */
let wanted: object | undefined

/** Opens a shop at its home, unless the user has moved on or chosen another one meanwhile. */
export async function openShopHome(shop: number | string, by?: HomeRule) {
  const from = topPage()
  const known = layers.length
  const mine = (wanted = {})
  // A question that is put meanwhile would stand over the shop.
  const isWanted = () => wanted === mine && topPage() === from && layers.length <= known && !questions.length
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
