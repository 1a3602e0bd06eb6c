import type { AreaRoutes } from '../area'
import { chainTeams } from './group'

export const chainRoutes: AreaRoutes = { market: [chainTeams] }
