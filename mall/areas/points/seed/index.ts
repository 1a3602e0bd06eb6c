/*
 * Gathers the rows of the points tables under the names by which those tables are filled.
 */
import type { Seed } from '../../../mall'
import { newUserGifts } from './gifts'
import { adverts, boundGoods, ownedPoints, pointsRules, setupReviews, setups } from './points'

export const pointsSeed: Seed = {
  pointsSetups: setups,
  setupReviews,
  boundGoods,
  pointsRules,
  ledger: ownedPoints,
  adverts,
  newUserGifts,
}
