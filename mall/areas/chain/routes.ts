/*
 * Names the market routes and the operator's desks that make up the chain area.
 */
import type { AreaRoutes } from '../area'
import { chainDesks } from './desks'
import { chainTeams } from './group'
import { chainMembers } from './members'
import { openChains } from './open'

export const chainRoutes: AreaRoutes = {
  market: [openChains, chainMembers, chainTeams],
  desks: chainDesks,
}
