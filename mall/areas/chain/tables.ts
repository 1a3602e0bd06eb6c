import type { TableOf } from '../../store'
import * as seed from './seed'

export const chainTables = (tableOf: TableOf) => ({
  chains: tableOf(seed.chains),
  chainReviews: tableOf(seed.reviews),
  chainVersions: tableOf([seed.versions]),
  chainLevels: tableOf(seed.levels),
  chainCashbacks: tableOf(seed.cashbacks),
  chainGoods: tableOf(seed.chainGoods),
  chainSkus: tableOf(seed.chainSkus),
  chainIdentities: tableOf(seed.identities),
  specialGoods: tableOf(seed.specialGoods),
  chainKeys: tableOf(seed.nodes),
  chainPurchases: tableOf(seed.purchases),
  chainApplications: tableOf(seed.applications),
  chainEarnings: tableOf(seed.earnings),
})
