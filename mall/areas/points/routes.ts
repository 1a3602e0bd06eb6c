/*
 * Exports an empty set of routes, without services or desks.
 */
import type { AreaRoutes } from '../area'

export const pointsRoutes: AreaRoutes = {}
