import type { AreaRoutes } from '../area'

export const storefrontRoutes: AreaRoutes = {}
