/*
 * Shows the members of a chain: who stands below whom, what they bought, what they earned and what
 * was sold through them. The unit is the place, a chain key, so a buyer with several keys has
 * several places, and figures are computed for a whole chain and joined to each place by key ID.
 * Handlers that read about a single place pass it through readNode, which settles whether the
 * asker may see it. Remaining cashback and bought goods are tied to the buyer's own session
 * instead.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { unsetTime } from '../../../../src/common/dates'
import { buyer } from '../../../../src/common/session'
import type {
  ChainEarning,
  ChainMember,
  ChainPurchase,
  ChainQuota,
  ChainSale,
  ChainSums,
} from '../../../../src/features/chain/members'
import { orderAmounts } from '../../../../src/features/order/summary'
import { flag, type Input, inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list, type ListRules } from '../../../store'
import type { Order } from '../../order/tables'
import { offerOf } from '../goods'
import { identityOf } from '../identities'
import { isChainShop, readNode } from '../readers'
import type { ChainNode } from '../tables'
import { cashbackLeft, type Figures, figuresOf, nodesOf } from '../tree'

const pictured = ({ sku_thumb = '', GoodsBannerImgs = '' }: Order) => ({ sku_thumb, GoodsBannerImgs })
/**
 * The start value of 0 matters: reduce without one throws on an empty array, which a chain without
 * members or earnings would pass.
 */
const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)

/** Days are typed in Beijing. */
const moment = (typed: string) => Date.parse(`${typed.replace(' ', 'T')}+08:00`)
/**
 * Both parts of the income count together in the filters, so 300 and 200 pass a lower bound of
 * 500.
 */
const earned = ({ income, on_income }: ChainMember) => income + on_income

const memberRules: ListRules<ChainMember> = {
  filters: {
    // The client escapes underscores as "\_".
    nickname: ({ nickname }, name) => nickname.includes(name.replaceAll('\\_', '_')),
    // Both sides are compared in milliseconds, so the stored time and the typed one may be in
    // different zones: a typed 08:00:00 is 00:00:00 UTC.
    joinTimeStart: ({ created_at }, from) => Date.parse(created_at) >= moment(from),
    // The typed end stops at a whole second while a stored time may carry milliseconds. With 999
    // added, somebody who joined at 12:00:00.500 is still inside an end of 12:00:00.
    joinTimeEnd: ({ created_at }, to) => Date.parse(created_at) <= moment(to) + 999,
    incomeStart: (member, from) => earned(member) >= number(from),
    incomeEnd: (member, to) => earned(member) <= number(to),
    paidStart: ({ paid }, from) => paid >= number(from),
    paidEnd: ({ paid }, to) => paid <= number(to),
  },
}

/** Market service: the members of a chain, what they buy and what they earn. */
export function chainMembers(app: FastifyInstance, mall: Mall) {
  const { store, visitor } = mall

  // Joins a place with its buyer's profile and its figures. An unknown buyer gets an empty name
  // and picture. The figures must be those of the node's own chain: with another map the lookup
  // gives undefined, and the spread would leave the fields out without an error.
  function memberOf(node: ChainNode, figures: Map<number, Figures>): ChainMember {
    const { ID, user_id, chain_id, CreatedAt } = node
    const { nickname = '', avatar = '' } = store.buyers.find(user_id) ?? {}
    const place = { ID, user_id, chain_id, chain_key_id: ID, created_at: CreatedAt }
    return { ...place, nickname, avatar, ...figures.get(ID)! }
  }

  function sumsOf(chain_id: number, figures: Map<number, Figures>): ChainSums {
    const all = [...figures.values()]
    const { shop_id } = store.chains.find(chain_id)!
    // The times are sorted as text, which puts the earliest first only while all rows share one
    // format. A chain that nobody has joined falls back to unsetTime.
    const joined = store.chainKeys
      .all()
      .flatMap(node => (node.chain_id === chain_id ? node.CreatedAt : []))
      .sort()
    // Earnings are still listed after their earner has left the chain.
    const earnings = store.chainEarnings.all().filter(row => row.chain_id === chain_id)
    // An empty array drops the row and a number keeps it, so one pass both filters by settlement
    // and picks the amount.
    const earnedWhere = (isSettled: boolean) =>
      sum(earnings.flatMap(({ is_money, money }) => (is_money === isSettled ? money : [])))
    return {
      Sumcount: all.length,
      Sumpaid: sum(all.map(({ paid }) => paid)),
      Sumincome: earnedWhere(true),
      Sumonincome: earnedWhere(false),
      Mintime: joined[0] ?? unsetTime,
      Shop_head_img: store.shops.find(shop_id)?.head_img ?? '',
    }
  }

  /** Whom somebody has brought, and in `list1` their own figures; of a whole chain everybody reads the sums. */
  app.get('/user/queryChainUserList1', async request => {
    const input = inputOf(request)
    const chain = store.chains.find(input.chain_id)
    if (!chain) throw new Refusal('链不存在')
    const figures = figuresOf(store, chain.ID)
    // A place of 0 stands for the top level. Top places of all chains share that father, so the
    // test of chain_id is what keeps other chains out of below(0).
    const below = (place: number) =>
      list(
        store.chainKeys
          .all()
          .filter(({ father, chain_id }) => father === place && chain_id === chain.ID)
          .map(node => memberOf(node, figures)),
        input,
        memberRules,
      )
    // Without a user the question is about the chain as a whole. Its own shop gets the top level
    // with the sums, and everybody else an empty list of the same shape.
    if (!number(input.user_id)) {
      const seen = isChainShop(store, visitor(request), chain.ID) ? below(0) : list([], input)
      return { ...seen, list1: sumsOf(chain.ID, figures) }
    }
    const places = nodesOf(store, number(input.user_id), chain.ID)
    // The named place is searched among this user's places in this chain only, so naming somebody
    // else's finds nothing. Without a name the first place is taken.
    const named = number(input.ID) ? places.find(({ ID }) => ID === number(input.ID)) : places[0]
    // The list shows the level below this place, so the asker may stand one level further up only.
    const node = readNode(mall, request, named, 1)
    const identity = identityOf(store, chain.ID, node.user_id, node.ID)
    // Renamed because flag is also the imported input reader. A member without an identity reads
    // as rank 0, unnamed and with a proportion of 0.
    const { flag: rank = 0, identity_name = '', is_use = false, proportion = 0 } = identity ?? {}
    const own = { ...memberOf(node, figures), flag: rank, identity_name, is_use, proportion }
    return { ...below(node.ID), list1: own }
  })

  app.get('/user/getChainFatherUser', async request => {
    const { father } = readNode(mall, request, store.chainKeys.find(inputOf(request).ID), 1)
    const above = store.chainKeys.find(father)
    // Where no key stands above, as at the top level with its father of 0, both IDs are answered
    // as 0.
    return { list: { ID: above?.user_id ?? 0, chain_key_id: above?.ID ?? 0 } }
  })

  /** Without a place, all places of a member that the asker may read of. */
  function placesOf(request: FastifyRequest, { user_id, chain_id, chain_key_id }: Input) {
    const places = nodesOf(store, number(user_id), number(chain_id))
    const named = places.filter(({ ID }) => [0, ID].includes(number(chain_key_id)))
    // If nothing matches, one undefined goes to readNode instead of an empty set, so that the
    // access check runs in this case as well.
    return new Set((named.length ? named : [undefined]).map(node => readNode(mall, request, node).ID))
  }

  app.post('/user/getchainuserslist', async request => {
    const input = inputOf(request)
    const places = placesOf(request, input)
    // Filter has already made a new array, so the in-place reverse does not disturb the order of
    // what the store returned.
    const rows = store.chainPurchases
      .all()
      .filter(({ chain_key_id }) => places.has(chain_key_id))
      .reverse()
      .map(({ order_id }): ChainPurchase => {
        const order = store.orders.find(order_id)!
        const { ID, GoodsName: name, SkuName: sku_name, price, total, freight } = order
        return { ID, order_id: order.order_id, name, sku_name, price, total, freight, ...pictured(order) }
      })
    return list(rows, input)
  })

  app.post('/user/GetChainUserMoney', async request => {
    const input = inputOf(request)
    const places = placesOf(request, input)
    const rows = store.chainEarnings
      .all()
      .filter(({ chain_key_id }) => places.has(chain_key_id))
      .reverse()
      .map(({ ID, order_id, level, money, is_money }): ChainEarning => {
        const order = store.orders.find(order_id)!
        // An earning belongs to one level, so its money fills one of the two columns: 500 at level
        // 2 gives 0 and 500. The level itself is sent as conditional_money.
        return {
          ID,
          order_id: order.order_id,
          name: order.GoodsName,
          sku_name: order.SkuName,
          ...pictured(order),
          conditional_money: level,
          fir_level_money: level === 1 ? money : 0,
          sec_level_money: level === 2 ? money : 0,
          is_money,
        }
      })
    return list(rows, input)
  })

  // Maps the sort marks that the client sends to fields of the sale rows. If several are set, the
  // first in this order wins.
  const saleSorts = { Price: 'price', Total: 'sum_total', Money: 'sum_total_fee' } as const

  /** What was sold through a member, by specification. */
  app.get('/user/getChainOrderSkuList', async request => {
    const input = inputOf(request)
    const node = readNode(mall, request, store.chainKeys.find(input.ID), 0)
    const sales = new Map<number, ChainSale>()
    for (const { chain_key_id, order_id, money } of store.chainEarnings.all()) {
      if (chain_key_id !== node.ID) continue
      const order = store.orders.find(order_id)!
      const pays = offerOf(store, order.SkuID)
      // The first earning of a specification fixes its name, price and commissions, and later ones
      // only add to the sums. Orders of 2 and 3 pieces at a price of 1000 make a sum_total of 5
      // and a sum_total_fee of 5000.
      const sale = sales.get(order.SkuID) ?? {
        name: order.GoodsName,
        sku_thumb: order.sku_thumb ?? '',
        skuName: order.SkuName,
        sum_total: 0,
        sum_total_fee: 0,
        sum_money: 0,
        price: order.price,
        first_proportion: pays?.first_proportion ?? 0,
        second_proportion: pays?.second_proportion ?? 0,
      }
      sale.sum_total += order.total
      sale.sum_total_fee += order.price * order.total
      sale.sum_money += money
      sales.set(order.SkuID, sale)
    }
    const sorts = Object.fromEntries(Object.entries(saleSorts).filter(([name]) => flag(input[name])))
    // Sorting is descending unless Asc is set. With no mark set, order_field is undefined.
    const order = { order_field: Object.keys(sorts)[0], order_desc_sort: !flag(input.Asc) }
    const { list: ids, total } = list([...sales.values()], { ...input, ...order }, { sorts })
    return { ids, total }
  })

  const ownChain = (request: FastifyRequest) => {
    const { user_id, chain_id } = inputOf(request)
    return { user: mall.sessions.own(request, buyer, user_id).id, chain: number(chain_id) }
  }
  app.get('/user/getChainUserCashbackNumber', async request => {
    const { user, chain } = ownChain(request)
    return { number: cashbackLeft(store, user, chain) }
  })
  app.get('/user/getChainUserOrderCashbackNumberList', async request => {
    const { user, chain } = ownChain(request)
    const rows = store.chainPurchases
      .all()
      .filter(({ user_id, chain_id }) => user_id === user && chain_id === chain)
      .reverse()
      .map(({ order_id, cashback_number }): ChainQuota => {
        const order = store.orders.find(order_id)!
        const { due: real_money } = orderAmounts(order)
        return { name: order.GoodsName, ...pictured(order), real_money, cashback_number }
      })
    return list(rows, inputOf(request))
  })

  /** Who has spent most; guests see it too. */
  app.get('/user/getChainUserPaidList', async request => {
    const chain = number(inputOf(request).chain_id)
    const figures = figuresOf(store, chain)
    const members = store.chainKeys.all().filter(({ chain_id }) => chain_id === chain)
    // Spending is added up by buyer before ranking, so somebody with 300 at one place and 200 at
    // another appears once with 500. Cutting to six has to come after that.
    const spent = new Map<number, number>()
    for (const { ID, user_id } of members)
      spent.set(user_id, (spent.get(user_id) ?? 0) + figures.get(ID)!.paid)
    const ranked = [...spent].sort(([, a], [, b]) => b - a).slice(0, 6)
    return {
      list: ranked.map(([user_id, paid]) => {
        const { nickname = '', avatar = '' } = store.buyers.find(user_id) ?? {}
        return { user_id, nickname, avatar, paid }
      }),
    }
  })

  /** What somebody has bought in a chain, each item once. */
  app.get('/user/getUserBuyGoods', async request => {
    const { chain_id, userID } = inputOf(request)
    const { id } = mall.sessions.own(request, buyer, userID)
    // A Set keeps the position of the first purchase, so buying an item again does not move it.
    // After the reverse, the item first bought most recently leads, and goods that the store no
    // longer finds drop out through the empty array.
    const ids = new Set(
      store.chainPurchases
        .all()
        .filter(row => row.user_id === id && row.chain_id === number(chain_id))
        .map(({ order_id }) => store.orders.find(order_id)!.GoodsID),
    )
    return list(
      [...ids].reverse().flatMap(goods => store.goods.find(goods) ?? []),
      inputOf(request),
    )
  })
}
