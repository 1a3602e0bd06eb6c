/*
 * Runs a whole server in the process and talks to its chat over web sockets. People sign in over
 * HTTP first, and the cookie and token they get become the headers with which they enter a room.
 * Server and tests share one mall, so rows can be read or removed directly while lines are open.
 * The second test changes the password of `buyer01`, so tests after it can't sign in under that
 * name with `signIn`.
 */
import { once } from 'node:events'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openMall } from '../../open'
import { createMall } from '../../server'
import { chatRooms } from './rooms'

const mall = openMall()
const app = createMall({ mall })
beforeAll(() => app.ready())
afterAll(() => app.close())

const site = { host: 'localhost', origin: 'http://localhost' }

async function signIn(path: string, username: string) {
  const payload = { username, password: 'orange123' }
  const reply = await app.inject({ method: 'POST', url: `/api${path}`, payload })
  const { data } = reply.json()
  // What follows the first semicolon is attributes for a browser; a request sends back just the
  // name and value.
  const cookie = String(reply.headers['set-cookie']).split(';')[0]
  // The account sits under `reshopuser` or `user`, depending on which login was asked.
  return { cookie, 'x-token': data.token, 'x-user-id': String((data.reshopuser ?? data.user).ID) }
}
const buyer = (name: string) => signIn('/shopuser/loginForUsernameOrMobile', name)

/**
 * `user` is an id and a type, such as `5/1`. Given headers come after those of the site, so a test
 * can replace the origin.
 */
const enter = (room: string, type: number, user: string, headers: object) =>
  app.injectWS(`/mq/channel-v2/chat/orbmart/${room}/${type}/${user}/0/ws`, {
    headers: { ...site, ...headers },
  })

test('a message reaches its whole room and nobody else, and only under the own name', async () => {
  const [five, six, shop] = await Promise.all([
    buyer('buyer01'),
    buyer('buyer02'),
    signIn('/user/shopLogin', 'owner01'),
  ])
  const channel = 'dc_5-1-0_301-2-0'
  const [speaker, listener, stranger] = await Promise.all([
    enter(channel, 3, '5/1', five),
    enter(channel, 3, '301/2', shop),
    enter('dc_6-1-0_301-2-0', 3, '6/1', six),
  ])
  const overheard: unknown[] = []
  // The stranger listens before anything is said; a message that came earlier would go unnoticed.
  stranger.on('message', data => overheard.push(data))
  // `once` takes the first message to arrive, so `你好` passes only if nothing sent before it
  // reached the room.
  const heard = Promise.all([once(speaker, 'message'), once(listener, 'message')])

  const say = (payload: string, actual_from_account: unknown) =>
    speaker.send(JSON.stringify({ biz_type: 1, actual_from_account, actual_from_type: 1, channel, payload }))
  speaker.send('{broken')
  // Turning this object into a text or a number throws, and the line must outlive that as it does
  // the broken JSON.
  say('古怪', { toString: null })
  say('冒名', 6)
  say('你好', 5)

  for (const [data] of await heard)
    expect(JSON.parse(String(data))).toMatchObject({ from_account: 5, payload: '你好' })
  expect(overheard).toEqual([])
})

test('a room opens to its own people alone, from this site, while they are signed in', async () => {
  const [five, six, staff] = await Promise.all([
    buyer('buyer01'),
    buyer('buyer02'),
    signIn('/shop_assistant/login', 'staff01'),
  ])
  const own = 'dc_5-1-0_6-1-0'
  // A refused handshake rejects the promise and counts as `false`; a socket that did open is cut
  // at once.
  const opens = (...how: Parameters<typeof enter>) =>
    enter(...how).then(
      socket => (socket.terminate(), true),
      () => false,
    )
  expect(await opens(own, 1, '5/1', five)).toBe(true)
  expect(await opens('dc_5-1-0_301-2-0', 3, '5/3', staff)).toBe(true)
  // The id names chain 1, owner 5 of type 1 and node 1. User 5 enters as the owner, user 6 as a
  // member directly below.
  expect(await opens('chainGroup_1_5_1_1', 2, '5/1', five)).toBe(true)
  expect(await opens('chainGroup_1_5_1_1', 2, '6/1', six)).toBe(true)

  expect(await opens(own, 1, '5/1', {})).toBe(false)
  // User 6 belongs to this room too, so it is the name `5/1` in the path that doesn't fit the
  // session.
  expect(await opens(own, 1, '5/1', six)).toBe(false)
  expect(await opens('dc_5-1-0_301-2-0', 3, '6/1', six)).toBe(false)
  expect(await opens('chainGroup_1_5_1_2', 2, '6/1', six)).toBe(false)
  expect(await opens(own, 1, '5/1', { ...five, origin: 'https://elsewhere.example' })).toBe(false)

  const change = { uid: 5, password: 'orange123', newPassword: 'apple^123', opt: 5 }
  // A second session of the same buyer changes the password: it stays signed in, while the first
  // one is ended.
  const other = await buyer('buyer01')
  const url = '/api/shopuser/updateShopUserPassword'
  await app.inject({ method: 'PUT', url, payload: change, headers: other })
  expect(await opens(own, 1, '5/1', five)).toBe(false)
  expect(await opens(own, 1, '5/1', other)).toBe(true)
})

test('what is said is kept once under the true name, is read by who is there, and ends with a dismissal', async () => {
  const [six, clerk] = await Promise.all([buyer('buyer02'), signIn('/shop_assistant/login', 'staff01')])
  const channel = 'dc_6-1-0_301-2-0'
  const [customer, shop] = await Promise.all([enter(channel, 3, '6/1', six), enter(channel, 3, '5/3', clerk)])
  // The row is kept to look at its read mark later, so updates have to land in this same object.
  const conversation = chatRooms(mall).open({ channel, channel_type: 3 }, '301-2-0')
  const heard: { ID: string }[] = []
  shop.on('message', data => heard.push(JSON.parse(String(data))))

  const say = async (payload: string, timestamp: number) => {
    // Listening starts before sending, or the echo could be missed. Waiting for it also keeps the
    // messages in order.
    const back = once(customer, 'message')
    // The plain `from_` fields claim to be the shop; the stored message must carry customer 6 all
    // the same.
    const claims = { actual_from_account: 6, actual_from_type: 1, from_account: 301, from_type: 2 }
    customer.send(JSON.stringify({ ...claims, biz_type: 1, channel, payload, timestamp }))
    return JSON.parse(String((await back)[0]))
  }
  const first = await say('再来一箱', 1000)
  expect(first).toMatchObject({ from_account: 6, from_type: 1 })
  // The same words with the same timestamp are one message sent twice, and get the first one's id
  // back. At 1002 they are a new message.
  expect((await say('再来一箱', 1000)).ID).toBe(first.ID)
  expect((await say('再来一箱', 1002)).ID).not.toBe(first.ID)
  expect(conversation.read).toBe(mall.store.messages.all().at(-1)!.ID)

  const gone = once(shop, 'close')
  // The clerk's account goes while their line is open. The next message closes that line and is
  // not delivered to it, though the customer still gets the echo.
  mall.store.assistants.delete(5)
  const count = heard.length
  await say('还在吗', 1004)
  await gone
  expect(heard).toHaveLength(count)
})
