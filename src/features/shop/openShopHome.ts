import { hideLoading, questions, showLoading } from '@/runtime/feedback'
import { layers, open, topPage } from '@/runtime/stack'
import { findShopHome, type HomeRule } from './shopHome'

/** Milliseconds before a loading indicator shows. */
const patience = 400
/** The last tap, until its shop opens. Each tap looks for the shop; whichever search finds it first opens it. */
let wanted: { shop: number | string; by?: HomeRule } | undefined

/** Opens a shop at its home, unless the user has moved on or chosen another one meanwhile. */
export async function openShopHome(shop: number | string, by?: HomeRule) {
  const from = topPage()
  const known = layers.length
  const mine = (wanted = { shop, by })
  // A question that is put meanwhile would stand over the shop.
  const isHere = () => topPage() === from && layers.length <= known && !questions.length
  const slow = setTimeout(() => wanted === mine && isHere() && showLoading(), patience)
  try {
    const home = await findShopHome(shop, by)
    if (home && wanted?.shop === shop && wanted.by === by && isHere()) {
      wanted = undefined
      hideLoading()
      open(home.path, home.query)
    }
  } finally {
    clearTimeout(slow)
    if (wanted === mine) hideLoading()
  }
}
