/*
 * Gathers the area's market services and the operator's desks into the one object the mall
 * registers.
 */
import type { AreaRoutes } from '../../../area'
import { collectingRoutes } from './collecting'
import { categoryMalls } from './malls'
import { newcomers } from './newcomers'
import { pointsDesks, shopPoints } from './shops'

export const pointsRoutes: AreaRoutes = {
  market: [collectingRoutes, shopPoints, categoryMalls, newcomers],
  desks: pointsDesks,
}
