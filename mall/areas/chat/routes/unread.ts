/*
 * Opens a reader's conversations, counts what is unread in them and lists the latest service
 * notices. Each route first asks reader who is calling; chatRooms then does the work on rooms.
 */
import type { FastifyInstance } from 'fastify'
import { inputOf } from '../../../input'
import type { Mall } from '../../../mall'
import { list } from '../../../store'
import { latestNotices, reader } from '../readers'
import { chatRooms } from '../rooms'
import type { Room } from '../tables'

export function unread(app: FastifyInstance, mall: Mall) {
  const { messages } = mall.store
  const rooms = chatRooms(mall)

  app.post('/user/selectAndInsertNewRecordButNotInConversation', async request => {
    const asking = reader(mall, request)
    // A later message replaces an earlier one under the same key, so each room is visited once
    // however much was said in it.
    const talked = new Map<string, Room>(
      messages.all().map(one => [`${one.channel_type} ${one.channel}`, one]),
    )
    for (const room of talked.values()) {
      const side = rooms.sideIn(room, asking)
      if (side) rooms.open(room, side)
    }
    return {}
  })

  // The sum starts at 0, which is also the answer for a reader without conversations.
  app.get('/user/sumUnreadNewCount', async request =>
    rooms.of(reader(mall, request)).reduce((sum, conversation) => sum + rooms.unread(conversation), 0),
  )

  app.get('/user/getServiceNoticeSubTypeLatestRecord', async request => {
    return list(latestNotices(mall, reader(mall, request)), inputOf(request))
  })
}
