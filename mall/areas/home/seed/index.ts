/*
 * Gathers the area's seed rows; each key is also the name of a table in homeTables.
 */
import type { Seed } from '../../../mall'
import { editions, styles, tabs } from './app'
import { banners, homeActivities, linkIcons, recommendedLinks, universalPages } from './home'

export const homeSeed: Seed = {
  tabs,
  styles,
  editions,
  banners,
  homeActivities,
  recommendedLinks,
  linkIcons,
  universalPages,
}
