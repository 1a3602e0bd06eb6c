import type { TableOf } from '../../store'
import { adverts, boundGoods, ownedPoints, pointsRules, setupReviews, setups, topUps } from './seed/points'

export const pointsTables = (tableOf: TableOf) => ({
  pointsSetups: tableOf(setups),
  setupReviews: tableOf(setupReviews),
  topUps: tableOf(topUps),
  boundGoods: tableOf(boundGoods),
  pointsRules: tableOf(pointsRules),
  ledger: tableOf(ownedPoints),
  adverts: tableOf(adverts),
})
