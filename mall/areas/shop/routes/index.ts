/*
 * Puts the shop routes under `api` and follows under `mq`.
 */
import type { AreaRoutes } from '../../../area'
import { follows } from './follows'
import { shops } from './shops'

export const shopRoutes: AreaRoutes = {
  api: [shops],
  mq: [follows],
}
