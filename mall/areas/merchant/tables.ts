import type { Progress } from '../../../src/features/merchant/payment/stages'
import type { Row, TableOf } from '../../store'
import type { FlowNote } from './routes/accounts'
import type { Activity } from './routes/activities'
import type { GoodsNote } from './routes/goods'

/** What a shop has shown and said about itself to be let in: for the operator alone. */
interface ShopPapers extends Row {
  shop_id: number
  pictures: Record<string, string>
  texts: Record<string, string>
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
  goodsNotes: tableOf<GoodsNote>(),
  activities: tableOf<Activity>(),
  flowNotes: tableOf<FlowNote>(),
  payApplications: tableOf<PayApplication>(),
})
