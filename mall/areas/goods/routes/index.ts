/*
 * Sorts the goods routes by the service that answers them, `api` or `market`.
 */
import type { AreaRoutes } from '../../../area'
import { favourites } from './favourites'
import { goods } from './goods'
import { search } from './search'

export const goodsRoutes: AreaRoutes = {
  api: [goods, favourites],
  market: [search],
}
