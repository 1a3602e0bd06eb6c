import { chainRoutes } from './chain/routes'
import { chatRoutes } from './chat/routes'
import { couponRoutes } from './coupon/routes/coupons'
import { merchantRoutes } from './merchant/routes'
import { noticeRoutes } from './notice/routes'
import { pointsRoutes } from './points/routes'
import { storefrontRoutes } from './storefront/routes'
import { supplierRoutes } from './supplier/routes'

/** All areas: who works in one edits its folder alone. */
export const areaRoutes = [
  chatRoutes,
  noticeRoutes,
  storefrontRoutes,
  couponRoutes,
  merchantRoutes,
  supplierRoutes,
  pointsRoutes,
  chainRoutes,
]
