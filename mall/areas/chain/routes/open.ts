/*
 * Answers what visitors, members and shops may see of chains; the handlers write nothing
 * themselves. Lists of chain goods start from chainGoodsRows and share one set of filters and
 * sorts, while views of a member start from nodesOf, which yields places, and reduce them to
 * chains where one entry for each chain is wanted. Where the answer depends on who asks, the
 * identity comes from the session or the speaker and not from the request's own fields.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { chainStatus, goodsStatus, type ShopChain } from '../../../../src/features/chain/records'
import { flag, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list, type ListRules } from '../../../store'
import { goodsRules } from '../../goods/lists'
import { activeBinding, bindingOf, chainGoodsRows, isOpen, reviewOf } from '../goods'
import { cashbackLeft, figuresOf, nodesOf, shownPlace } from '../tree'

type ChainRow = ReturnType<typeof chainGoodsRows>[number]

/** Market service: chains as their visitors and members see them. */
export function openChains(app: FastifyInstance, mall: Mall) {
  const { store, sessions, speaker } = mall

  const rules: ListRules<ChainRow> = {
    filters: {
      // The two spellings differ at 0: this one compares strictly, while chain_id below takes 0 as
      // no restriction.
      ChainID: (goods, id) => goods.chain_id === number(id),
      chain_id: (goods, id) => number(id) === 0 || goods.chain_id === number(id),
      status: (goods, status) => goods.status === number(status),
      Sale: (goods, sale) => goods.Sale === flag(sale),
      goods_name: goodsRules(store).filters.name,
    },
    sorts: { total_sell_count: 'totalSellCount', market_price: 'marketPrice', created_at: 'CreatedAt' },
  }

  function chainOf(id: unknown) {
    const chain = store.chains.find(id)
    if (!chain) throw new Refusal('链不存在')
    const { multiplier, activity_multiplier, begin_time, end_time } =
      store.chainCashbacks.all().find(({ chain_id }) => chain_id === chain.ID) ?? {}
    const cashback = { multiplier, activity_multiplier, begin_time, end_time }
    // The stored row is spread first so that the computed status replaces its own: 1 for an open
    // chain, 0 for a closed one. Without a cashback record the four cashback fields are undefined.
    return { ...chain, ...cashback, status: Number(isOpen(store, chain.ID)) }
  }
  app.post('/user/getfindchains', async request => ({ list: chainOf(inputOf(request).ID) }))

  app.get('/user/getSpecialChainGoods', async request => {
    const chain = number(inputOf(request).chain_id)
    // If several items carry the mark, the first in the store's order is answered, and 0 if none
    // qualifies.
    const marked = store.chainGoods
      .all()
      .find(
        row => row.chain_id === chain && row.is_special && row.status === goodsStatus.approved && !row.is_off,
      )
    return { spg: { goods_id: marked?.goods_id ?? 0 } }
  })

  /** `status` is 1 only where an item earns commissions; the others name their chain to those who edit them. */
  app.post('/user/getgoodschain', async request => {
    const binding = bindingOf(store, number(inputOf(request).goods_id))
    if (!binding) return { list: {} }
    // The order matters: status comes after the spread and replaces the chain's openness from
    // chainOf with that of the item. The review state of the binding travels separately as
    // chain_goods_status.
    return {
      list: {
        ...chainOf(binding.chain_id),
        status: Number(Boolean(activeBinding(store, binding.goods_id))),
        chain_goods_id: binding.ID,
        chain_goods_status: binding.status,
      },
    }
  })

  /** What a specification pays: everybody sees what sharing earns. */
  app.post('/user/getchainsku', async request => {
    const input = inputOf(request)
    const goods = number(input.good_id)
    return list(
      store.chainSkus.all().filter(({ goods_id, is_off }) => goods_id === goods && !is_off),
      input,
    )
  })

  app.get('/user/getChainUserID', async request => {
    const { user_id, chain_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    // There is one entry for each place, so a chain can appear more than once. ID is set last to
    // the chain's, and the place's own ID moves to chain_user_id.
    return {
      ids: nodesOf(store, id, number(chain_id)).map(node => ({
        ...shownPlace(store, node),
        chain_user_id: node.ID,
        ID: node.chain_id,
      })),
    }
  })

  /** Only the chain's own shop sees items that the operator has not approved. */
  app.post('/user/getchaingoodslist', async request => {
    // The speaker is asked for only when there is a session. A guest's value equals no numeric
    // ShopID, so only approved rows remain for them.
    const shop = sessions.find(request) && speaker(request).shop
    const seen = chainGoodsRows(store, { isOffered: false }).filter(
      ({ status, ShopID }) => status === goodsStatus.approved || ShopID === shop,
    )
    return list(seen, inputOf(request), rules)
  })
  app.get('/user/getChainGoodsRecommendationNoUser', async request =>
    list(chainGoodsRows(store), inputOf(request), rules),
  )

  /** The goods of all chains that a member belongs to: their mall. */
  function mallOf(user: unknown) {
    // Several places in one chain collapse to one entry here, and each row of goods is tested
    // once, so nothing is listed twice.
    const chains = new Set(nodesOf(store, number(user)).map(({ chain_id }) => chain_id))
    return chainGoodsRows(store).filter(({ chain_id }) => chains.has(chain_id))
  }
  app.get('/user/getChainGoodsRecommendation', async request => {
    const input = inputOf(request)
    return list(mallOf(input.UserID), input, rules)
  })
  app.get('/user/getChainGoodsBanner', async request => {
    const best = list(
      mallOf(inputOf(request).UserID),
      { order_field: 'total_sell_count', order_desc_sort: true, rows: 6 },
      rules,
    )
    // One item may hold several pictures joined by commas, and the banner takes the first:
    // "a.png,b.png" gives "a.png". A missing picture stays an empty string.
    return {
      list: best.list.map(({ goods_img = '', goods_id }) => ({
        goods_img: goods_img.split(',')[0],
        goods_id,
      })),
    }
  })

  /** A member's chains. Other users read only the names and icons that the member's mall shows. */
  for (const path of ['getuserchainlist', 'getuserchainlistX'])
    app.post(`/user/${path}`, async request => {
      const input = inputOf(request)
      const id = number(input.user_id)
      const session = sessions.find(request)
      // The number alone does not prove that the list is the asker's own: a session of another
      // user type with the same ID must not count as this buyer.
      const isOwn = session?.userType === buyer && session.id === id
      const nodes = nodesOf(store, id).filter(
        ({ chain_id }) =>
          !text(input.shop_id) || store.chains.find(chain_id)?.shop_id === number(input.shop_id),
      )
      if (!isOwn) {
        // Others get one entry for each open chain, which hides how many places the member holds
        // and leaves closed chains out. The member's own list below has a row for every place,
        // closed chains included.
        const chains = [...new Set(nodes.map(({ chain_id }) => chain_id))].filter(one => isOpen(store, one))
        return list(
          chains.map(chain_id => {
            const { name, icon } = store.chains.find(chain_id)!
            return { chain_id, name, icon }
          }),
          input,
        )
      }
      return list(
        nodes.map(node => {
          const { shop_id, shop_name } = store.chains.find(node.chain_id)!
          // A chain that has never been applied for has no review and reads as none.
          const status = reviewOf(store, node.chain_id)?.status ?? chainStatus.none
          return { ...shownPlace(store, node), shop_id, shop_name, status }
        }),
        input,
      )
    })

  /** Chains that a buyer could join. */
  app.post('/user/getorderschains', async request => {
    const input = inputOf(request)
    const { id } = sessions.own(request, buyer, input.user_i_d)
    const joined = new Set(nodesOf(store, id).map(({ chain_id }) => chain_id))
    const others = store.chains.all().filter(({ ID }) => !joined.has(ID) && isOpen(store, ID))
    return list(
      others.map(({ ID, name, icon, shop_id, shop_name }) => ({ ID, name, icon, shop_id, shop_name })),
      input,
    )
  })

  app.post('/user/getshopchain', async request => {
    const shop = speaker(request).shop
    // Testing for a shop first keeps an asker who has none from passing by a match of empty
    // values.
    if (!shop || shop !== number(inputOf(request).shop_id)) throw new Refusal('只能查看自己店铺的链路')
    return {
      list: store.chains
        .all()
        .filter(({ shop_id }) => shop_id === shop)
        .map(({ ID, version_id, name, icon, shop_name }): ShopChain => {
          // The defaults cover a chain that was described but not yet applied for.
          const { status = chainStatus.none, money = 0 } = reviewOf(store, ID) ?? {}
          const of = { ID, chain_id: ID, version_id, name, icon, shop_id: shop, shop_name }
          return { ...of, apply_status: status, money }
        }),
    }
  })

  app.post('/user/getchainuserlevel', async () => ({ list: store.chainLevels.all() }))

  app.get('/user/getChainUserSumCashBack', async request => {
    const { id } = sessions.own(request, buyer, inputOf(request).user_id)
    // Figures are taken for each place from its own chain and then added, so team counts of 3 and
    // 5 at two places give 8. The lookup relies on figuresOf covering every place that nodesOf
    // returns.
    const figures = nodesOf(store, id).map(({ ID, chain_id }) => figuresOf(store, chain_id).get(ID)!)
    const sum = (field: 'team_count' | 'team_total') => figures.reduce((total, one) => total + one[field], 0)
    return {
      number: {
        sum_team_count: sum('team_count'),
        sum_team_total: sum('team_total'),
        sum_cash_back: cashbackLeft(store, id),
      },
    }
  })
}
