/*
 * Seed rows for bank cards and cloud addresses. Each names its holder by id and user type
 * together, since ids repeat between user tables.
 */
import { buyer, owner } from '../../../../src/common/session'

export const bankCards = [
  { ID: 1, userId: 5, userType: buyer, bankCardNo: '6222020200000000012' },
  { ID: 2, userId: 301, userType: owner, bankCardNo: '6225880000000301' },
]

export const cloudAddresses = [
  {
    ID: 1,
    uid: 5,
    userType: buyer,
    name: '小满',
    mobile: '13800000001',
    area_code: '330106',
    address: '文三路橙屿小区3幢201',
    formatted_address: '浙江省杭州市西湖区文三路橙屿小区3幢201',
    is_default: true,
  },
]
