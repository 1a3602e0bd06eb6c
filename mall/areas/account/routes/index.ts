/*
 * Gathers the account routes under the service that answers them; a new route function takes
 * effect only once it is listed here.
 */
import type { AreaRoutes } from '../../../area'
import { account } from './account'
import { addresses } from './addresses'
import { bankCards } from './bankCards'
import { cloudAddresses } from './cloudAddresses'
import { identity } from './identity'
import { invited } from './invited'
import { outsideAccounts } from './outside'
import { proofDesk, proofs } from './proofs'

export const accountRoutes: AreaRoutes = {
  api: [account, addresses, cloudAddresses, bankCards, identity, proofs],
  market: [invited],
  outside: [outsideAccounts],
  // The desk needs the mall's data, so it is built when a mall is given.
  desks: mall => ({ proof: proofDesk(mall) }),
}
