/*
 * Gathers the merchant area's API plugins in one object, and builds the operator's desks for shops
 * and goods from a given mall.
 */
import type { AreaRoutes } from '../area'
import { accounts } from './accounts'
import { activities } from './activities'
import { goodsDesk, ownGoods } from './goods'
import { members } from './members'
import { settlingRoutes, shopDesk } from './settling'
import { staffRoutes } from './staff'

export const merchantRoutes: AreaRoutes = {
  api: [settlingRoutes, staffRoutes, ownGoods, members, accounts, activities],
  desks: mall => ({ shop: shopDesk(mall), goods: goodsDesk(mall) }),
}
