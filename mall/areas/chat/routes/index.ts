import type { AreaRoutes } from '../../../area'
import { chats } from './chats'
import { consults } from './consults'
import { unread } from './unread'

export const chatRoutes: AreaRoutes = { mq: [unread, chats, consults] }
