import type { AreaRoutes } from '../area'

export const merchantRoutes: AreaRoutes = {}
