import { hour } from '../../../src/common/dates'
import { byCourier } from '../../../src/features/order/records'
import type { Order } from './tables'

/** A parcel's way, in hours after it was shipped. */
const steps = [
  { after: 0, state: '1', station: '【杭州市】商家已发货，快递员已揽收' },
  { after: 8, state: '2', station: '【杭州市】快件已到达 杭州转运中心' },
  { after: 30, state: '2', station: '快件已到达 收件地转运中心' },
  { after: 44, state: '2', station: '快递员正在派送，请保持电话畅通' },
  { after: 48, state: '3', station: '已签收，感谢使用，期待再次为您服务' },
]

export const signedAfter = 48 * hour

/** Where a parcel is by now, oldest step first. */
export function tracesOf({ deliver_method, deliver_time }: Order, now: number) {
  const start = deliver_method === byCourier ? Date.parse(deliver_time) : Infinity
  const passed = steps.filter(({ after }) => start + after * hour <= now)
  // Couriers write the time of Beijing.
  const time = (after: number) =>
    new Date(start + (after + 8) * hour).toISOString().slice(0, 19).replace('T', ' ')
  return {
    State: passed.at(-1)?.state ?? '0',
    Traces: passed.map(({ after, station }) => ({ AcceptTime: time(after), AcceptStation: station })),
  }
}
