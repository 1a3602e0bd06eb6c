import type { ChainApplication } from '../../../src/features/chain/applications'
import type { ChainLevel } from '../../../src/features/chain/levels'
import type {
  ChainCashback,
  ChainGoods,
  ChainIdentity,
  ChainRecord,
  ChainReview,
  ChainSku,
  ChainVersions,
  SpecialGoods,
} from '../../../src/features/chain/records'
import type { Row, TableOf } from '../../store'

/** A member's place in a chain. Whoever stands above came first, so their ID is lower. */
export interface ChainNode extends Row {
  chain_id: number
  user_id: number
  /** The place of who brought them; 0 for the shop itself. */
  father: number
  /** Its own, such as "办公室拼单"; else it goes by the chain's. */
  name?: string
  CreatedAt: string
}

/** A paid order that counts in its chain. */
export interface Purchase extends Row {
  order_id: number
  chain_id: number
  user_id: number
  /** The buyer's place; 0 until they are a member. */
  chain_key_id: number
  pieces: number
  money: number
  /** By how much it raises what its buyer may earn. */
  cashback_number: number
}

/** What a purchase has paid somebody above its buyer. */
interface Earning extends Row {
  order_id: number
  chain_id: number
  user_id: number
  chain_key_id: number
  level: 1 | 2
  money: number
  /** In points, paid together with `money`. */
  points: number
  is_money: boolean
}

/** Who brought a buyer to a shop, and what was shared; an id that a share doesn't name is 0. */
interface Invite extends Row {
  user_id: number
  shop_id: number
  share_id: number
  chain_id: number
  goods_id: number
  chain_key_id: number
  jump_address: string
  /** It came with the buyer's registration: the sharer has won a new user. */
  at_registration?: boolean
  CreatedAt: string
}

export const chainTables = (tableOf: TableOf) => ({
  chains: tableOf<ChainRecord>(),
  chainReviews: tableOf<ChainReview>(),
  chainVersions: tableOf<ChainVersions & Row>(),
  chainLevels: tableOf<ChainLevel & Row>(),
  chainCashbacks: tableOf<ChainCashback>(),
  chainGoods: tableOf<ChainGoods>(),
  chainSkus: tableOf<ChainSku>(),
  chainIdentities: tableOf<ChainIdentity>(),
  specialGoods: tableOf<SpecialGoods>(),
  chainKeys: tableOf<ChainNode>(),
  chainPurchases: tableOf<Purchase>(),
  chainApplications: tableOf<ChainApplication>(),
  chainEarnings: tableOf<Earning>(),
  invites: tableOf<Invite>(),
})
