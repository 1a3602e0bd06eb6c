import type { AreaRoutes } from '../area'
import { settlingRoutes, shopDesk } from './settling'
import { staffRoutes } from './staff'

export const merchantRoutes: AreaRoutes = {
  api: [settlingRoutes, staffRoutes],
  desks: mall => ({ shop: shopDesk(mall) }),
}
