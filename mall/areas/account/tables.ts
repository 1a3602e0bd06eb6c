import type { UserRecord } from '../../../src/common/session'
import type { Proof } from '../../../src/features/account/proofs'
import type { Row, TableOf } from '../../store'

interface Address extends Row {
  uid: number
  alias: string
  name: string
  address_mobile: string
  formattedAddress: string
  formattedCode: string
  address: string
  isDefault: boolean
}

/** How an order reaches its buyer; one without delivery has it too. */
interface AddressProcess extends Row {
  user_id: number
  order_id: number
}

interface CloudAddress extends Row {
  uid: number
  userType: number
  name: string
  mobile: string
  area_code: string
  address: string
  formatted_address: string
  is_default: boolean
}

interface BankCard extends Row {
  userId: number
  userType: number
  bankCardNo: string
}

export const accountTables = (tableOf: TableOf) => ({
  buyers: tableOf<UserRecord>(),
  owners: tableOf<UserRecord>(),
  assistants: tableOf<UserRecord>(),
  addresses: tableOf<Address>(),
  addressProcesses: tableOf<AddressProcess>(),
  cloudAddresses: tableOf<CloudAddress>(),
  bankCards: tableOf<BankCard>(),
  proofs: tableOf<Proof>(),
})
