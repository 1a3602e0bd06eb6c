/*
 * Gathers the seed rows of people and their papers into one Seed.
 */
import type { Seed } from '../../../mall'
import { bankCards, cloudAddresses } from './papers'
import { addresses, assistants, buyers, owners } from './people'

export const accountSeed: Seed = { buyers, owners, assistants, addresses, bankCards, cloudAddresses }
