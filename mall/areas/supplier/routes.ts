import type { AreaRoutes } from '../area'

export const supplierRoutes: AreaRoutes = {}
