import { supplyStates } from '../../../src/features/supplier/states'
import type { Seed } from '../../mall'
import { daysAgo } from '../../time'
import { supplier } from '../account/seed/people'
import type { SupplyApplication } from './tables'

export const applications: SupplyApplication[] = [
  { user_id: supplier, ShopID: 301, status: supplyStates.accepted, reason: '' },
  { user_id: 21, ShopID: 301, status: supplyStates.asked, reason: '' },
  { user_id: supplier, ShopID: 304, status: supplyStates.refused, reason: '暂时不需要水果类供应商' },
].map((one, index) => ({ ID: index + 1, CreatedAt: daysAgo(90 - index * 20), ...one }))

/** Shops that the operator lets others supply; see the order details of an owner's profile for the states. */
export const supplierShops = [301, 304, 305, 307, 311].map((shop_id, index) => ({
  ID: index + 1,
  shop_id,
  status: 1,
}))

export const supplierSeed: Seed = { supplyApplications: applications, supplierShops }
