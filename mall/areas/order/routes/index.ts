/*
 * Gathers the order area's routes under the services that answer them, together with its passTime
 * step.
 */
import type { AreaRoutes } from '../../../area'
import { passTime } from '../passTime'
import { orderNotices } from './notices'
import { orders } from './orders'
import { paymentPage } from './paymentPage'
import { payments } from './payments'

export const orderRoutes: AreaRoutes = {
  api: [orders, payments],
  mq: [orderNotices],
  outside: [paymentPage],
  passTime,
}
