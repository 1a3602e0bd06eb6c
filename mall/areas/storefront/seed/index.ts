/*
 * Gathers the seed rows under their tables' names; `shopPages` goes into `universalPages`, which
 * `storefrontTables` doesn't make.
 */
import type { Seed } from '../../../mall'
import { shopBanners } from './banners'
import { composedPages, diyParts } from './blocks'
import { decorations } from './decorations'
import { navigationEntries, shopEditions, shopPages } from './editions'

export const storefrontSeed: Seed = {
  shopEditions,
  navigationEntries,
  universalPages: shopPages,
  shopBanners,
  decorations,
  diyParts,
  composedPages,
}
