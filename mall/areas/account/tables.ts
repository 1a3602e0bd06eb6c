/*
 * Declares the account tables and the shape of their rows. The maker of tables is passed in, so
 * this code supplies the row types and leaves storage to its caller.
 */
import type { UserRecord } from '../../../src/common/session'
import type { BankCard } from '../../../src/features/account/bankCard'
import type { Proof } from '../../../src/features/account/proofs'
import type { Address } from '../../../src/features/address/addresses'
import type { CloudAddress } from '../../../src/features/address/cloudAddress'
import type { Row, TableOf } from '../../store'

/** How an order reaches its buyer; one without delivery has it too. */
interface AddressProcess extends Row {
  user_id: number
  order_id: number
}

/**
 * The row drops the client's _id and names its holder by uid and userType together, because a
 * buyer and an owner can have the same id.
 */
interface StoredCloudAddress extends Row, Omit<CloudAddress, '_id'> {
  uid: number
  userType: number
}

export const accountTables = (tableOf: TableOf) => ({
  buyers: tableOf<UserRecord>(),
  owners: tableOf<UserRecord>(),
  assistants: tableOf<UserRecord>(),
  addresses: tableOf<Address & { alias: string }>(),
  addressProcesses: tableOf<AddressProcess>(),
  cloudAddresses: tableOf<StoredCloudAddress>(),
  bankCards: tableOf<BankCard & { userId: number; userType: number }>(),
  proofs: tableOf<Proof>(),
})
