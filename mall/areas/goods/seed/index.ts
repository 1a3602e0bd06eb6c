/*
 * Gathers the goods seed, with the mall's categories ahead of the shops' own.
 */
import type { Seed } from '../../../mall'
import { categories, goods } from './goods'
import { ownCategories } from './ownCategories'
import { skus } from './skus'

export const goodsSeed: Seed = { categories: [...categories, ...ownCategories], goods, skus }
