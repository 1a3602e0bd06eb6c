import { applicationStatus } from '../../../src/features/chain/applications'
import { isIn } from '../../../src/features/order/records'
import type { Store } from '../../mall'
import type { ChainNode } from './tables'

export const nodesOf = ({ chainKeys }: Store, user_id: number, chain_id?: number) =>
  chainKeys
    .all()
    .filter(node => node.user_id === user_id && (chain_id === undefined || node.chain_id === chain_id))

/** A place as its member sees it: with the chain's name, unless it has one of its own. */
export function shownPlace({ chains }: Store, node: ChainNode) {
  const { name, version_id, icon } = chains.find(node.chain_id)!
  return { ...node, name: node.name || name, version_id, icon }
}

export const applicationsOf = ({ chainApplications }: Store, chain_id: number, user_id: number) =>
  chainApplications.all().filter(row => row.chain_id === chain_id && row.user_id === user_id)

/** The money for these goods has been asked back, and has not gone yet. */
const isGoingBack = isIn(
  'returnAsked',
  'returning',
  'refundAsked',
  'refunding',
  'refundFailed',
  'refundClosed',
)

/** How many pieces of its goods a buyer has bought to keep: enough of them make a member. */
export const piecesIn = ({ chainPurchases, orders }: Store, user_id: number, chain_id: number) =>
  chainPurchases
    .all()
    .filter(row => row.user_id === user_id && row.chain_id === chain_id)
    .filter(({ order_id }) => !isGoingBack({ order: orders.find(order_id)! }))
    .reduce((sum, { pieces }) => sum + pieces, 0)

export function join(store: Store, chain_id: number, user_id: number, father: number, CreatedAt: string) {
  const node = store.chainKeys.create({ chain_id, user_id, father, CreatedAt })
  for (const application of applicationsOf(store, chain_id, user_id))
    application.status = applicationStatus.accepted
  // Earlier purchases in this chain count, and a member who comes back gets their old earnings listed again.
  for (const record of [...store.chainPurchases.all(), ...store.chainEarnings.all()]) {
    const isTheirs = record.chain_id === chain_id && record.user_id === user_id
    if (isTheirs && !store.chainKeys.find(record.chain_key_id)) record.chain_key_id = node.ID
  }
  return node
}

/** Somebody leaves, and may apply again; those whom they have brought stand below the member above from now on. */
export function leave(store: Store, chain_id: number, user_id: number) {
  for (const { ID } of applicationsOf(store, chain_id, user_id)) store.chainApplications.delete(ID)
  for (const { ID, father } of nodesOf(store, user_id, chain_id)) {
    for (const below of store.chainKeys.all()) if (below.father === ID) below.father = father
    store.chainKeys.delete(ID)
  }
}

export interface Figures {
  paid: number
  income: number
  on_income: number
  team_count: number
  team_total: number
}

/** What each member of a chain and their team have done, in one pass over the chain. */
export function figuresOf({ chainKeys, chainPurchases, chainEarnings }: Store, chain_id: number) {
  const isIn = (row: { chain_id: number }) => row.chain_id === chain_id
  const nodes = chainKeys.all().filter(isIn)
  const figures = new Map<number, Figures>(
    nodes.map(({ ID }) => [ID, { paid: 0, income: 0, on_income: 0, team_count: 0, team_total: 0 }]),
  )
  for (const { chain_key_id, money } of chainPurchases.all().filter(isIn)) {
    const own = figures.get(chain_key_id)
    if (own) own.paid += money
  }
  for (const { chain_key_id, money, is_money } of chainEarnings.all().filter(isIn)) {
    const own = figures.get(chain_key_id)
    if (own) own[is_money ? 'income' : 'on_income'] += money
  }
  // Those below first: each hands up a whole team.
  for (const { ID, father } of nodes.sort((a, b) => b.ID - a.ID)) {
    const above = figures.get(father)
    const { paid, team_count, team_total } = figures.get(ID)!
    if (!above) continue
    above.team_count += team_count + 1
    above.team_total += team_total + paid
  }
  return figures
}

/** What a buyer may still earn in a chain, or in all of theirs. */
export function cashbackLeft({ chainPurchases, chainEarnings }: Store, user: number, chain?: number) {
  const isTheirs = (row: { user_id: number; chain_id: number }) =>
    row.user_id === user && (chain === undefined || row.chain_id === chain)
  const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)
  const raised = sum(
    chainPurchases
      .all()
      .filter(isTheirs)
      .map(row => row.cashback_number),
  )
  return (
    raised -
    sum(
      chainEarnings
        .all()
        .filter(isTheirs)
        .map(({ money }) => money),
    )
  )
}
