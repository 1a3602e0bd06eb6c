import { askMarket } from '@/common/market'

/** Empty when there is none, or when it can't be learned. */
export async function findChainName(chainid: string) {
  const reply = await askMarket<{ list?: { name?: string } }>('getfindchains', { ID: chainid }, 'POST')
  return (reply.ok && reply.data.list?.name) || ''
}
