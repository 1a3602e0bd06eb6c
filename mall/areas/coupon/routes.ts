/*
 * An empty set of area routes: it registers no handlers by itself.
 */
import type { AreaRoutes } from '../area'

export const couponRoutes: AreaRoutes = {}
