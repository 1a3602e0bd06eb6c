/*
 * Lists the `unread` routes under the `mq` service.
 */
import type { AreaRoutes } from '../area'
import { unread } from './unread'

export const chatRoutes: AreaRoutes = { mq: [unread] }
