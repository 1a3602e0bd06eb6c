/*
 * Asks the mall's chain endpoints as a shop's owner, as other accounts and without an account, and
 * checks both the answers and the rows in the store. The tests share one mall and are not reset
 * between them, so what one saves is still there for the next. Small getters read the store afresh
 * on each call, which lets a test compare the state before and after a request.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Person, testMall } from '../../asking'

const mall = testMall()
afterAll(() => mall.close())

const accounts = ['owner01', 'owner05', 'staff01', 'buyer01'] as const
const people = {} as Record<(typeof accounts)[number], Person>
beforeAll(async () => {
  for (const account of accounts) people[account] = await mall.as(account)
})

/** The first chain is that of `owner01`; its goods have two specifications each. */
const chain_id = 1
/**
 * The first item that chain 1 still offers; `offers` and `state` follow from it, so they would
 * turn to another item if this one were taken off.
 */
const binding = () => mall.store.chainGoods.all().find(row => row.chain_id === chain_id && !row.is_off)!
const offers = () => mall.store.chainSkus.all().filter(({ goods_id }) => goods_id === binding().goods_id)
const state = () => JSON.stringify([mall.store.chains.all(), mall.store.chainGoods.all(), offers()])

test.each([
  ['POST', '/market/user/updatachain', { ID: chain_id, name: '别人' }],
  ['POST', '/market/user/findchain', { chain_id }],
  ['POST', '/market/user/createenlighten', { chain_id }],
  ['POST', '/api/chain_cashback/createChainCashback', { chain_id, multiplier: 9, activity_multiplier: 9 }],
  ['POST', '/market/user/createChainUserIdentity', { chain_id, identity_name: '我' }],
  ['POST', '/market/user/insertchaingoods', { chain_id, goods_id: 1235 }],
  ['POST', '/market/user/updatachainsku', { chain_id, sku_id: 12350, first_proportion: 0 }],
  ['PUT', '/market/user/chainGoodsOff', { goods_id: 0 }],
] as const)('only its own shop: %s %s', async (method, url, asked) => {
  const before = state()
  // The 0 in the table stands for the item the chain really offers, so that the request fails for
  // who asks and not for an unknown item. The 1235 of another row is kept.
  const payload = 'goods_id' in asked && !asked.goods_id ? { goods_id: binding().goods_id } : asked
  // The first request carries no account; the other three come from another shop's owner, a member
  // of staff and a buyer.
  const answers = [
    await mall.ask(method, url, payload),
    ...(await Promise.all(
      (['owner05', 'staff01', 'buyer01'] as const).map(name => people[name](method, url, payload)),
    )),
  ]
  // Endpoints answer in one of two shapes, `code` with `msg` or `ErrorCode` with `ErrorMsg`, so
  // whichever is present is read.
  for (const { code, ErrorCode, msg, ErrorMsg } of answers) {
    expect(code ?? ErrorCode).not.toBe(0)
    // This is the message of a general server failure; a crash must not pass for a refusal.
    expect(msg ?? ErrorMsg).not.toBe('服务器开小差了')
  }
  expect(state()).toBe(before)
})

test('the operator sees what has changed, and a shop approves nothing itself', async () => {
  const [offer] = offers()
  const { goods_id } = binding()
  // Sends the whole offer with only the given fields changed, so an empty object saves it as it
  // was.
  const putSku = (fields: object) =>
    people.owner01('POST', '/market/user/insertchainsku', { ...offer, ...fields })
  const putGoods = (status: number) =>
    people.owner01('POST', '/market/user/updatachaingoods', { chain_id, goods_id, status })

  // Saving the same values again keeps the approval.
  expect((await putSku({})).ErrorCode).toBe(0)
  await putGoods(1)
  expect(binding().status).toBe(1)

  // A commission may not take the whole price, nor be a fraction of a cent, and points have a
  // limit of their own. None of these refused saves costs the item its approval.
  expect((await putSku({ first_proportion: offer.sale_price })).ErrorMsg).toBe('佣金超过上限')
  expect((await putSku({ first_proportion: 1.5 })).ErrorMsg).toBe('佣金超过上限')
  expect((await putSku({ first_integral_proportion: 1e6 })).ErrorMsg).toBe('积分超过上限')
  expect(binding().status).toBe(1)

  // An item that has become cheap can't pay what it did.
  const { price } = mall.store.skus.find(offer.sku_id)!
  // The limit follows the present price in `skus`, not the `sale_price` sent along. With a price
  // of 10000 and a commission of 800, lowering the price to 800 makes the unchanged offer fail.
  mall.store.skus.update(offer.sku_id, { price: offer.first_proportion })
  expect((await putSku({})).ErrorMsg).toBe('佣金超过上限')
  mall.store.skus.update(offer.sku_id, { price })

  const listed = async (ask: Person | typeof mall.ask) => {
    const { Data } = await ask('POST', '/market/user/getchaingoodslist', { chain_id })
    return Data.list.some((row: { goods_id: number }) => row.goods_id === goods_id)
  }
  expect(await listed(mall.ask)).toBe(true)
  // A valid but different commission puts the item back to waiting: visitors and other shops no
  // longer see it, while its own shop does.
  expect((await putSku({ first_proportion: 1 })).ErrorCode).toBe(0)
  expect(binding().status).toBe(0)
  expect([await listed(mall.ask), await listed(people.owner05)]).toEqual([false, false])
  expect(await listed(people.owner01)).toBe(true)
  // The owner sends the approved status, yet the row stays at 0.
  await putGoods(1)
  expect(binding().status).toBe(0)
})

test('members see their chain under its new name, and their places under their own', async () => {
  const named = async () => {
    const { Data } = await people.buyer01('POST', '/market/user/getuserchainlist', { user_id: 5 })
    const places: { chain_id: number; name: string; icon: string }[] = Data.list
    return places.filter(place => place.chain_id === chain_id).map(({ name, icon }) => [name, icon])
  }
  // This third place has no name of its own, so it must show the chain's, while the two founders'
  // places keep theirs. All three take the chain's new icon.
  mall.store.chainKeys.create({ chain_id, user_id: 5, father: 0 })
  const { cover, explain, doorsill } = mall.store.chains.find(chain_id)!
  const renamed = { ID: chain_id, name: '新果园', icon: '/new.svg', cover, explain, doorsill }
  expect((await people.owner01('POST', '/market/user/updatachain', renamed)).ErrorCode).toBe(0)
  expect(await named()).toEqual([
    ['我的果园', '/new.svg'],
    ['办公室拼单', '/new.svg'],
    ['新果园', '/new.svg'],
  ])
})

test('the item for new members is a marked one that the chain still offers', async () => {
  const special = async () => {
    const { Data } = await mall.ask('GET', '/market/user/getSpecialChainGoods', { chain_id })
    return Data.spg.goods_id
  }
  const marked = mall.store.chainGoods.all().find(row => row.chain_id === chain_id && row.is_special)!
  // Written straight to the row, since a shop can't approve its goods and an earlier test may have
  // left this one waiting.
  marked.status = 1
  const save = (fields: object) =>
    people.owner01('POST', '/market/user/updatachaingoods', {
      chain_id,
      goods_id: marked.goods_id,
      ...fields,
    })
  // Only a real `false` removes the mark; a missing field or the text 'null' leaves it as it is.
  for (const fields of [{}, { is_special: 'null' }]) {
    await save(fields)
    expect(await special()).toBe(marked.goods_id)
  }
  await save({ is_special: false })
  expect(await special()).toBe(0)
  await save({ is_special: true })
  // The mark alone is not enough: the item must also be approved and not taken off, else the
  // answer is 0.
  marked.status = 0
  expect(await special()).toBe(0)
  marked.status = 1
  await people.owner01('PUT', '/market/user/chainGoodsOff', { goods_id: marked.goods_id })
  expect(await special()).toBe(0)
})
