// @vitest-environment node
import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

const mall = testMall()
afterAll(() => mall.close())
const { store } = mall
const chain_id = 2
const top = store.chainKeys.all().find(node => node.chain_id === chain_id && node.user_id === 5)!
const below = ({ ID }: typeof top) => store.chainKeys.all().find(({ father }) => father === ID)!
const first = below(top)
const second = below(first)
const third = below(second)

/** The first buyer stands above the members, the second in another chain; the first owner has the shop. */
const askers = ['guest', 'buyer01', 'buyer02', 'owner05', 'owner01']

/** Which of these askers get an answer about a member. */
async function answered(method: 'GET' | 'POST', path: string, input: object) {
  const answers = askers.map(async name => {
    const ask = name === 'guest' ? mall.ask : await mall.as(name)
    return (await ask(method, `/market/user/${path}`, input)).ErrorCode === 0 ? name : []
  })
  return (await Promise.all(answers)).flat()
}
const named = ({ user_id, ID }: typeof top) => ({ user_id, chain_id, chain_key_id: ID })

test.each([
  ['the orders of who they brought', 'POST', 'getchainuserslist', named(first), ['buyer01', 'owner05']],
  ['one level further down', 'POST', 'getchainuserslist', named(second), ['buyer01', 'owner05']],
  ['and no further', 'POST', 'getchainuserslist', named(third), ['owner05']],
  ['earnings', 'POST', 'GetChainUserMoney', named(first), ['buyer01', 'owner05']],
  [
    'the members of a member',
    'GET',
    'queryChainUserList1',
    { ...named(first), ID: first.ID },
    ['buyer01', 'owner05'],
  ],
  ['of those, no members', 'GET', 'queryChainUserList1', { ...named(second), ID: second.ID }, ['owner05']],
  ['the sums of a chain', 'GET', 'queryChainUserList1', { chain_id, shop_id: 305 }, askers],
] as const)('members and their shop read %s', async (_, method, path, input, expected) => {
  expect(await answered(method, path, input)).toEqual(expected)
})

test('strangers read the sums of a chain, and no member', async () => {
  const { Data } = await mall.ask('GET', '/market/user/queryChainUserList1', { chain_id, shop_id: 305 })
  expect([Data.list, Data.list1.Sumcount]).toEqual([[], 200])
})

test('only who leads a member, or their shop, sees how to reach them', async () => {
  const mobileFor = async (name: string) => {
    const ask = await mall.as(name)
    const { data } = await ask('GET', '/api/shopuser/findSimpleShopUser', { ID: second.user_id })
    return data.reshopuser.mobile
  }
  const { mobile } = store.buyers.find(second.user_id)!
  expect(await Promise.all(['buyer01', 'owner05', 'buyer02', 'owner01'].map(mobileFor))).toEqual([
    mobile,
    mobile,
    undefined,
    undefined,
  ])
})

test('a page of ten thousand members comes as fast as one of ten', async () => {
  const buyer = await mall.as('buyer01')
  const ask = () =>
    buyer('GET', '/market/user/queryChainUserList1', { ...named(top), ID: top.ID, page: 1, pageSize: 10 })
  const timed = async () => {
    const times: number[] = []
    // What else the machine does holds up some of them, not all.
    for (let time = 0; time < 5; time++) {
      const start = performance.now()
      expect((await ask()).Data.list).toHaveLength(10)
      times.push(performance.now() - start)
    }
    return Math.min(...times)
  }
  const few = await timed()
  for (let index = 0; index < 10_000; index++) store.chainKeys.create({ ...top, father: top.ID })
  // Far less than anybody notices, on a busy machine too.
  expect((await timed()) - few).toBeLessThan(500)
})
