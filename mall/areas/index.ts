import type { AreaRoutes } from '../area'
import { accountRoutes } from './account/routes'
import { chainRoutes } from './chain/routes'
import { chatRoutes } from './chat/routes'
import { couponRoutes } from './coupon/routes'
import { goodsRoutes } from './goods/routes'
import { homeRoutes } from './home/routes'
import { invoiceRoutes } from './invoice/routes'
import { merchantRoutes } from './merchant/routes'
import { noticeRoutes } from './notice/routes'
import { orderRoutes } from './order/routes'
import { pointsRoutes } from './points/routes'
import { reviewRoutes } from './review/routes'
import { shopRoutes } from './shop/routes'
import { storefrontRoutes } from './storefront/routes'
import { supplierRoutes } from './supplier/routes'

/** All areas: who works in one edits its folder alone. */
export const areas: AreaRoutes[] = [
  accountRoutes,
  shopRoutes,
  goodsRoutes,
  homeRoutes,
  orderRoutes,
  invoiceRoutes,
  reviewRoutes,
  chatRoutes,
  noticeRoutes,
  couponRoutes,
  pointsRoutes,
  chainRoutes,
  merchantRoutes,
  supplierRoutes,
  storefrontRoutes,
]
