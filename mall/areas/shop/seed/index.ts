/*
 * Gathers the rows of the four shop tables.
 */
import type { Seed } from '../../../mall'
import { follows } from './follows'
import { shops, shopStars, wxShops } from './shops'

export const shopSeed: Seed = { shops, wxShops, shopStars, follows }
