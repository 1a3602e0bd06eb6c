/*
 * Asks the endpoints for reviews and favourites as various people and checks who may write what,
 * and how often. All tests share one mall, so what one of them stores is still there for the next.
 * Rows taken straight from the store serve as the starting point, and refusals are recognised by
 * the code 7.
 */
import { afterAll, expect, test } from 'vitest'
import { orderStatus } from '../../../src/features/order/records'
import { testMall } from '../../asking'
import { muchReviewed } from './seed'

const mall = testMall()
afterAll(mall.close)

const find = async (wanted: object) =>
  (await mall.ask('POST', '/mq/user/findCommentList', { good_id: muchReviewed.ID, ...wanted })).Data.list

test('what follows a review comes from its writer and from the owner of the shop, once each', async () => {
  // The seed gives the first review of the much reviewed item to the first buyer and adds neither
  // a follow-up nor a reply to it, so both are still free here.
  const [review] = mall.store.comments.all().filter(({ self_id }) => self_id === 5)
  const say = async (who: string | undefined, about: object) => {
    const body = { good_id: muchReviewed.ID, content: '说一句', ...about }
    const ask = who ? await mall.as(who) : mall.ask
    return (await ask('POST', '/mq/user/createComment', body)).ErrorCode
  }
  const reply = { target_id: review.ID, self_id: 5 }
  const followUp = { parent_id: review.ID, self_id: 5 }

  // Even the writer of the review, `buyer01`, may not reply to it.
  for (const stranger of [undefined, 'buyer01', 'staff01']) expect(await say(stranger, reply)).toBe(7)
  // The owner of the shop may reply, but not add to the review in the buyer's name.
  for (const stranger of [undefined, 'buyer02', 'owner01']) expect(await say(stranger, followUp)).toBe(7)
  // The endpoint answers null for an empty list, so this also proves that the refused attempts
  // stored nothing.
  expect(await find(reply)).toBeNull()

  for (const [who, about] of [['owner01', reply] as const, ['buyer01', followUp] as const]) {
    expect(await say(who, about)).toBe(0)
    expect(await say(who, about)).toBe(7)
  }
  expect(await find({ target_id: review.ID })).toHaveLength(1)
})

test('a buyer reviews an order of their own that has arrived, and says it once', async () => {
  const order = mall.store.orders.all().find(({ status }) => status === orderStatus.received)!
  const review = async (who: string, order_id: number) => {
    const body = { order_id, good_id: 1, evaluation_grade: 3, content: '好' }
    return mall.as(who).then(ask => ask('POST', '/mq/user/createComment', body))
  }
  const unpaid = mall.store.orders.all().find(({ status }) => status === orderStatus.unpaid)!
  expect((await review('buyer02', order.ID)).ErrorCode).toBe(7)
  expect((await review('buyer01', unpaid.ID)).ErrorCode).toBe(7)
  const { Data } = await review('buyer01', order.ID)
  // The request named goods 1, yet the record takes its goods from the order.
  expect(Data).toMatchObject({ good_id: order.GoodsID, self_id: 5 })
  expect((await review('buyer01', order.ID)).ErrorCode).toBe(7)

  // The first review leaves the order's flag alone; only the follow-up sets it.
  expect(order.review).toBeFalsy()
  await (
    await mall.as('buyer01')
  )('POST', '/mq/user/createComment', { parent_id: Data.ID, content: '还是好' })
  expect(order.review).toBe(true)
})

test('a favourite is its buyer’s own and exists once', async () => {
  const [mine, other] = [await mall.as('buyer01'), await mall.as('buyer02')]
  const create = () =>
    mine('POST', '/api/user_collect/createUser_collect', { uid: 5, goodId: muchReviewed.ID })
  const { data: id } = await create()
  // Creating it again hands back the id of the existing favourite instead of a refusal.
  expect((await create()).data).toBe(id)
  expect((await other('DELETE', '/api/user_collect/deleteUser_collect', { id })).code).toBe(7)
  expect((await other('GET', '/api/user_collect/getUser_collectList', { uid: 5 })).code).toBe(7)
  expect((await mine('DELETE', '/api/user_collect/deleteUser_collect', { id })).code).toBe(0)
})
