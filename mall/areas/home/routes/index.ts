/*
 * Sorts the home area's route functions into the four groups api, market, outside and own, which
 * together form its AreaRoutes.
 */
import type { AreaRoutes } from '../../../area'
import { home } from './home'
import { office } from './office'
import { outsideServices } from './outside'
import { picks } from './picks'
import { start } from './start'
import { webApplications } from './webApplications'

export const homeRoutes: AreaRoutes = {
  api: [start, home, office],
  market: [picks],
  outside: [outsideServices],
  own: [webApplications],
}
