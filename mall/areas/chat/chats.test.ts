/*
 * Asks the messaging routes, and one market route, as five signed-in people who share a single
 * test mall. Rooms, conversations and read marks live in that mall's store, so what a test changes
 * is there for the next one. The second test needs the first to have marked the room as read, and
 * the history test needs the second to have removed its added messages. Expectations go through
 * the routes' answers; the store is touched just to prepare or remove rows.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Person, testMall } from '../../asking'

const mall = testMall()
afterAll(mall.close)

let [buyer, owner, clerk, stranger, platform] = [] as Person[]
beforeAll(async () => {
  const names = ['buyer01', 'owner01', 'staff01', 'buyer02', 'owner04']
  ;[buyer, owner, clerk, stranger, platform] = await Promise.all(names.map(mall.as))
})

/**
 * Each side of the channel reads as id, type and organization: buyer 5 of type 1 and shop 301 of
 * type 2.
 */
const room = { channel: 'dc_5-1-0_301-2-0', channelType: 3 }
/**
 * The route lists at most one conversation for a room, so the first entry is the asker's own, or
 * undefined when their side has none.
 */
const conversationOf = async (who: Person) =>
  (await who('GET', '/mq/user/getChatSessionList', room)).Data.list[0]

test('what a shop has not read is counted for all of it, until one of them has been there', async () => {
  const { ID, unread_count, other_user_id } = await conversationOf(clerk)
  expect([unread_count, other_user_id]).toEqual([3, 5])
  // Clerk and owner get the same conversation because both act as the shop, so one read mark
  // serves them both.
  expect(ID).toBe((await conversationOf(owner)).ID)

  await clerk('PUT', '/mq/user/updateChatSessionEntryTimeById', { id: ID })
  expect((await conversationOf(owner)).unread_count).toBe(0)
  expect((await conversationOf(buyer)).unread_count).toBe(0)
})

test('who leaves has read what was said before they last saw the room, and never less than before', async () => {
  const { ID } = await conversationOf(clerk)
  const [said] = mall.store.messages.all().filter(({ channel }) => channel === room.channel)
  // The date is in milliseconds and leave times are in seconds, so these messages were said at
  // second 5000.
  const CreatedAt = new Date(5_000_000).toISOString()
  // The copied row keeps its old `timestamp`, but `CreatedAt` comes first when a message is dated.
  const last = mall.store.messages.create({ ...said, from_account: 5, from_type: 1, CreatedAt })
  // Nobody has to read their own words.
  const own = mall.store.messages.create({ ...said, from_account: 301, from_type: 2, CreatedAt })
  const unread = []
  // 4999 lies before both messages, so the mark stays and the buyer's one is unread. 5001 covers
  // both. 1 would put the mark back, but the higher one is kept, so the count stays 0.
  for (const lastLeaveTime of [4999, 5001, 1]) {
    await clerk('PUT', '/mq/user/updateChatSessionLeaveTimeById', { id: ID, lastLeaveTime })
    unread.push((await conversationOf(owner)).unread_count)
  }
  expect(unread).toEqual([1, 0, 0])
  // The next test expects exactly 300 messages in this room, so both additions have to go.
  for (const { ID } of [last, own]) mall.store.messages.delete(ID)
})

test('history comes newest first, page by page', async () => {
  const page = async (number: number) =>
    (await buyer('GET', '/mq/user/getChatMsgList', { ...room, page: number, rows: 20 })).Data
  const { list, total } = await page(1)
  const older = (await page(2)).list
  // Message ids arrive as `m` and a number. The set drops repeats, so a message found on both
  // pages fails the comparison just as a wrong order does.
  const ids = [...list, ...older].map(({ ID }) => Number(ID.slice(1)))
  expect(ids).toEqual([...new Set(ids)].sort((a, b) => b - a))
  expect([list.length, older.length, total]).toEqual([20, 20, 300])
})

test('nobody else reads, opens or changes a conversation', async () => {
  const { ID } = await conversationOf(buyer)
  // The first three name the room, the next two a conversation by its id, and the last asks for
  // buyer 5's list in the buyer's name.
  const asked = [
    ['GET', 'getChatMsgList', room],
    ['GET', 'getChatSessionList', room],
    ['POST', 'addChatSessionNoMsg', room],
    ['GET', 'getConversationById', { id: ID }],
    ['PUT', 'updateChatSessionLeaveTimeById', { id: ID }],
    ['GET', 'getConversationNewList', { userId: 5, userType: 1 }],
  ] as const
  for (const [method, path, data] of asked) {
    // The message must not mention the server (服务器): a handler that broke down would not count as
    // a refusal.
    for (const who of [stranger, platform, mall.ask])
      expect(await who(method, `/mq/user/${path}`, data), path).toMatchObject({
        ErrorCode: 7,
        ErrorMsg: expect.not.stringContaining('服务器'),
      })
  }
  // This route answers an outsider with `false` where the others refuse, so `Data.result` can be
  // read for all four.
  const may = async (who: Person) => (await who('GET', '/mq/user/checkUserIsAllowEntry', room)).Data.result
  expect(await Promise.all([buyer, owner, clerk, stranger].map(may))).toEqual([true, true, true, false])
})

test('a list holds chats and the newest notice of each kind, the latest first', async () => {
  const { list } = (
    await clerk('GET', '/mq/user/getConversationNewList', { userId: 5, userType: 3, page: 1, rows: 20 })
  ).Data as { list: { m_type: number; m_sub_type: number; timestamp: number }[] }
  const times = list.map(({ timestamp }) => timestamp)
  expect(times).toEqual([...times].sort((a, b) => b - a))
  // Type 3 marks the notices among the chats. One row for each kind is left, and the order shows
  // that kind 1 came later than kind 5.
  expect(list.filter(({ m_type }) => m_type === 3).map(({ m_sub_type }) => m_sub_type)).toEqual([1, 5])
})

test('a shop hears what its customer looked at last, and other shops do not', async () => {
  const [item, foreign] = [301, 304].map(shop =>
    mall.store.goods.all().find(({ ShopID }) => ShopID === shop)!,
  )
  const look = { shopId: 301, productId: item.ID, latelyTime: 1000 }
  const { ID } = (await buyer('POST', '/mq/user/addLatelyConsultRecord', look)).Data
  const seen = async (who: Person) =>
    (await who('GET', '/mq/user/getLatelyConsultRecordList', { shopId: 301, userId: 5, userType: 1 })).Data
      .list
  // Matching against an array also compares its length, so exactly one record may come back.
  for (const who of [buyer, owner, clerk]) expect(await seen(who)).toMatchObject([{ product_id: item.ID }])
  for (const who of [stranger, platform]) expect(await seen(who)).toEqual([])

  const change = { id: ID, latelyTime: 2000, productId: item.ID }
  expect((await stranger('PUT', '/mq/user/updateLatelyConsultRecord', change)).ErrorCode).toBe(7)
  // The buyer owns this record, yet may not point it at the goods of shop 304.
  const other = { ...change, productId: foreign.ID }
  expect((await buyer('PUT', '/mq/user/updateLatelyConsultRecord', other)).ErrorCode).toBe(7)
})

test("a chain's group is seen by its owner and the members directly below", async () => {
  // The request names user 5 whoever asks, so the owner and a member below get the same four.
  const team = async (who: Person) =>
    (await who('GET', '/market/user/getChainNextLevel', { chain_id: 1, user_id: 5, chain_key_id: 1 })).Data
      .total
  expect([await team(buyer), await team(stranger)]).toEqual([4, 4])
  expect(await team(await mall.as('supplier01'))).toBeUndefined()
})
