import { getMobileBehind4 } from '@/common/text'
import type { OrderRecord } from '../records'

/** The couriers that orders can go with: their names, and the codes by which orders know them. */
export const kdcompanies = [
  { label: '百世快递', value: 'HTKY' },
  { label: '中通快递', value: 'ZTO' },
  { label: '申通快递', value: 'STO' },
  { label: '圆通速递', value: 'YTO' },
  { label: '韵达速递', value: 'YD' },
  { label: '邮政快递包裹', value: 'YZPY' },
  { label: 'EMS', value: 'EMS' },
  { label: '顺丰速运', value: 'SF' },
  { label: '京东快递', value: 'JD' },
  { label: '优速快递', value: 'UC' },
  { label: '德邦快递', value: 'DBL' },
  { label: '极兔速递', value: 'JTSD' },
  { label: '菜鸟直送', value: 'CNSD' },
  { label: '菜鸟橙运', value: 'CNCY' },
  { label: '宅急送', value: 'ZJS' },
]

export type Courier = (typeof kdcompanies)[number]

export const courierName = (code?: string) => kdcompanies.find(({ value }) => value === code)?.label ?? ''

export type Parcel = Pick<
  OrderRecord,
  'order_id' | 'mobile' | 'deliver_company' | 'deliver_express_numbers' | 'deliver_extra'
>

/** What some couriers want to know of a parcel beside its number, and what to say when that is missing. */
const customers: Record<string, { name: (parcel: Parcel) => string; missing: string }> = {
  SF: { name: ({ mobile }) => getMobileBehind4(mobile), missing: '顺丰必填收件人手机号后4位' },
  CNCY: { name: ({ deliver_extra }) => deliver_extra?.trim() ?? '', missing: '菜鸟橙运必填货主编号' },
}

/** The code of the courier that asks for the owner of the goods. */
export const asksForOwner = 'CNCY'

export function parcelFault(parcel: Parcel): string | undefined {
  const customer = customers[parcel.deliver_company ?? '']
  return customer && !customer.name(parcel) ? customer.missing : undefined
}

/** A question after a parcel, or the wish to hear of it from now on. */
export function courierRequest(parcel: Parcel, kind: 'trace' | 'subscribe') {
  const customer = customers[parcel.deliver_company ?? '']
  return {
    IsSendbox: false,
    ShipperCode: parcel.deliver_company,
    LogisticCode: parcel.deliver_express_numbers,
    OrderCode: parcel.order_id,
    ...(customer && { CustomerName: customer.name(parcel) }),
    ...(kind === 'trace'
      ? { MethodUrl: '/Ebusiness/EbusinessOrderHandle.aspx', RequestType: '8001' }
      : { MethodUrl: '/api/dist', RequestType: '8008', IsSendMessage: 0 }),
  }
}
