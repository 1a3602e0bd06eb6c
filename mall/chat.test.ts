// @vitest-environment node
import { once } from 'node:events'
import { afterAll, expect, test } from 'vitest'
import { createMall } from './server'

const app = createMall()
afterAll(() => app.close())

const enter = (room: string, userId: number) =>
  app.injectWS(`/mq/channel-v2/chat/orbmart/${room}/3/${userId}/1/0/ws`)

test('a message reaches its whole room and nobody else, and only under the own name', async () => {
  // The plugins must be loaded before `injectWS` can open a socket.
  await app.ready()
  const [speaker, listener, stranger] = await Promise.all([enter('a', 5), enter('a', 6), enter('b', 7)])
  const overheard: unknown[] = []
  stranger.on('message', data => overheard.push(data))
  // Listening starts before anything is sent, so no message can slip by.
  const heard = Promise.all([once(speaker, 'message'), once(listener, 'message')])

  const say = (payload: string, actual_from_account: number) =>
    speaker.send(
      JSON.stringify({ biz_type: 1, actual_from_account, actual_from_type: 1, channel: 'a', payload }),
    )
  // The broken text and the message under number 6, sent on the socket of 5, go first: had either
  // been delivered, `once` would have caught it instead of the good one.
  speaker.send('{broken')
  say('冒名', 6)
  say('你好', 5)

  for (const [data] of await heard)
    expect(JSON.parse(String(data))).toMatchObject({ ID: '1', payload: '你好' })
  expect(overheard).toEqual([])
})
