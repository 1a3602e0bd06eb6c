/*
 * Groups the chain route registrars by the service they belong to and adds the operator's desks,
 * so that the whole area can be handed over as one object.
 */
import type { AreaRoutes } from '../../../area'
import { chainApplications } from './applications'
import { chainDesks } from './desks'
import { chainTeams } from './group'
import { chainInviters, invites } from './invites'
import { chainMembers } from './members'
import { openChains } from './open'
import { cashbackSetup, chainGoodsSetup, chainSetup } from './setup'

export const chainRoutes: AreaRoutes = {
  api: [cashbackSetup],
  market: [openChains, chainMembers, chainTeams, chainApplications, chainSetup, chainGoodsSetup, invites],
  mq: [chainInviters],
  desks: chainDesks,
}
