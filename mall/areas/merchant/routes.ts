import type { AreaRoutes } from '../area'
import { staffRoutes } from './staff'

export const merchantRoutes: AreaRoutes = {
  api: [staffRoutes],
}
