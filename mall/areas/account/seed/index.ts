import type { Seed } from '../../../mall'
import { addresses, assistants, buyers, owners } from './people'
import { bankCards, cloudAddresses } from './papers'

export const accountSeed: Seed = { buyers, owners, assistants, addresses, bankCards, cloudAddresses }
