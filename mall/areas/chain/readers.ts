import type { FastifyRequest } from 'fastify'
import { buyer } from '../../../src/common/session'
import type { Mall, Store } from '../../mall'
import { Refusal } from '../../replies'
import { sideOf, type Speaker } from '../../speaker'
import type { ChainNode } from './tables'
import { nodesOf } from './tree'

export const isChainShop = ({ chains }: Store, asking: Speaker | undefined, chain: number) =>
  Boolean(asking && sideOf(asking, { shop: chains.find(chain)?.shop_id }) === 'shop')

/** How far somebody stands above a member: 0 is the member, 1 who has brought them. Nothing for anybody else. */
function stepsAbove({ chainKeys }: Store, asking: Speaker | undefined, node: ChainNode) {
  if (asking?.userType !== buyer) return
  let place: ChainNode | undefined = node
  for (let steps = 0; place && steps <= 2; steps++) {
    if (place.user_id === asking.id) return steps
    place = chainKeys.find(place.father)
  }
}

/** Whether somebody may read of a member: the chain's shop, the member, and who stands up to so many levels above. */
function reads(store: Store, asking: Speaker | undefined, node: ChainNode, levels = 2) {
  const steps = stepsAbove(store, asking, node)
  return isChainShop(store, asking, node.chain_id) || (steps !== undefined && steps <= levels)
}

/** Whether the asker stands above this buyer in some chain, or owns it, and so may read the buyer's contacts. */
export const leads = (store: Store, asking: Speaker | undefined, user_id: number) =>
  Boolean(asking) && nodesOf(store, user_id).some(node => reads(store, asking, node))

/** The place that a request names, as far as its sender may look. */
export function readNode(
  { store, speaker }: Mall,
  request: FastifyRequest,
  found: ChainNode | undefined,
  levels?: number,
) {
  if (!found || !reads(store, speaker(request), found, levels))
    throw new Refusal('您不能查看该成员，或已不在该链路中')
  return found
}
