/*
 * Groups the chat area's route functions under the three keys of AreaRoutes: mq, own and pictures.
 */
import type { AreaRoutes } from '../../../area'
import { chats } from './chats'
import { consults } from './consults'
import { chatLine } from './line'
import { media } from './media'
import { profiles } from './profiles'
import { unread } from './unread'

export const chatRoutes: AreaRoutes = {
  mq: [profiles, unread, chats, consults],
  own: [chatLine],
  pictures: [media],
}
