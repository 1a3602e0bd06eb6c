import type { AreaRoutes } from '../area'

export const noticeRoutes: AreaRoutes = {}
