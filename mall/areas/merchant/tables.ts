import type { Row, TableOf } from '../../store'
import type { FlowNote } from './accounts'
import type { Activity } from './activities'
import type { GoodsNote } from './goods'

/** What a shop has shown and said about itself to be let in: for the operator alone. */
interface ShopPapers extends Row {
  shop_id: number
  pictures: Record<string, string>
  texts: Record<string, string>
}

export const merchantTables = (tableOf: TableOf) => ({
  shopPapers: tableOf<ShopPapers>(),
  goodsNotes: tableOf<GoodsNote>(),
  activities: tableOf<Activity>(),
  flowNotes: tableOf<FlowNote>(),
})
