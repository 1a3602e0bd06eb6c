import type { Progress } from '../../../src/features/merchant/payment/stages'
import type { Row, TableOf } from '../../store'

/** What a shop has shown and said about itself to be let in: for the operator alone. */
interface ShopPapers extends Row {
  shop_id: number
  pictures: Record<string, string>
  texts: Record<string, string>
}

/** What an owner has written to a movement of money. */
interface FlowNote extends Row {
  flow: number
  notes: string
}

/** What a shop announces. */
export interface Activity extends Row {
  shop_id: number
  name: string
  desc: string
  start: string
  end: string
  icon: string
  banner: string
  open_url: string
  type: string
  appId: string
  sort: number
  status: boolean
}

/** An application for an account at the payment provider, as it stands there. */
interface PayApplication extends Row {
  shop_id: number
  out_request_no: string
  name: string
  progress: Progress
}

export const merchantTables = (tableOf: TableOf) => ({
  shopPapers: tableOf<ShopPapers>(),
  activities: tableOf<Activity>(),
  flowNotes: tableOf<FlowNote>(),
  payApplications: tableOf<PayApplication>(),
})
