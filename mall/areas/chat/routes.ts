import type { AreaRoutes } from '../area'

export const chatRoutes: AreaRoutes = {}
