/*
 * Assembles the merchant area from its plugins: the API routes, the signing page served outside
 * them, and three operator desks, each built from the mall it is given.
 */
import type { AreaRoutes } from '../../../area'
import { accounts } from './accounts'
import { activities } from './activities'
import { goodsDesk, ownGoods } from './goods'
import { members } from './members'
import { payAccountDesk, payAccountRoutes, signingPage } from './payAccounts'
import { settlingRoutes, shopDesk } from './settling'
import { staffRoutes } from './staff'

export const merchantRoutes: AreaRoutes = {
  api: [settlingRoutes, payAccountRoutes, staffRoutes, ownGoods, members, accounts, activities],
  outside: [signingPage],
  desks: mall => ({ shop: shopDesk(mall), payAccount: payAccountDesk(mall), goods: goodsDesk(mall) }),
}
