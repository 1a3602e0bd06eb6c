import type { AreaRoutes } from '../area'

export const chainRoutes: AreaRoutes = {}
