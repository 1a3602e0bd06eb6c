import type { AreaRoutes } from '../../../area'
import { collectingRoutes } from './collecting'
import { categoryMalls } from './malls'
import { pointsDesks, shopPoints } from './shops'

export const pointsRoutes: AreaRoutes = {
  market: [collectingRoutes, shopPoints, categoryMalls],
  desks: pointsDesks,
}
