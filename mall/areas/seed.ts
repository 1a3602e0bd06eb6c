import type { Mall, Seed } from '../mall'
import { hashPassword } from '../passwords'
import type { Row, Table } from '../store'
import { accountSeed } from './account/seed'
import { seedPassword } from './account/seed/people'
import { chainSeed, growChains } from './chain/seed'
import { chatSeed } from './chat/seed'
import { couponSeed } from './coupon/seed'
import { goodsSeed } from './goods/seed'
import { homeSeed } from './home/seed'
import { invoiceSeed } from './invoice/seed'
import { merchantSeed } from './merchant/seed'
import { noticeSeed } from './notice/seed'
import { orderSeed } from './order/seed'
import { pointsSeed } from './points/seed'
import { reviewSeed } from './review/seed'
import { shopSeed } from './shop/seed'
import { storefrontSeed } from './storefront/seed'
import { supplierSeed } from './supplier/seed'

/** Where several areas have records in one table, they stand there in this order. */
const seeds: Seed[] = [
  accountSeed,
  shopSeed,
  goodsSeed,
  homeSeed,
  orderSeed,
  reviewSeed,
  merchantSeed,
  chainSeed,
  couponSeed,
  pointsSeed,
  invoiceSeed,
  chatSeed,
  noticeSeed,
  storefrontSeed,
  supplierSeed,
]

/** Hashing takes long on purpose, and tests open many malls. */
const passwordHash = hashPassword(seedPassword)

/** Every run and every test begins with its own copy of the same story. */
export function tellStory(mall: Mall) {
  const tables = mall.store as unknown as Record<string, Table<Row>>
  for (const seed of seeds) for (const [name, rows] of Object.entries(seed)) tables[name].fill(rows)
  growChains(mall)
  mall.people.setPasswords(passwordHash)
}
