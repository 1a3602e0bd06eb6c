/*
 * Seed rows for the people of the mall and for the addresses of buyer 5. Owners, assistants and
 * addresses come from small builders that fill in what their rows have in common, while buyers are
 * written out. Creation times are given as days back instead of fixed dates.
 */
import type { UserRecord } from '../../../../src/common/session'
import { daysAgo } from '../../../time'

export const seedPassword = 'orange123'

/** The buyer who supplies some goods of `owner01`'s shop. */
export const supplier = 7

/** One id in each table is the same on purpose: buyer 5, owner 5 and staff member 5 are three people. */
export const buyers: UserRecord[] = [
  {
    ID: 5,
    username: 'buyer01',
    nickname: '小满',
    avatar: '/pictures/avatar/face-1.svg',
    gender: 2,
    email: 'xiaoman@example.com',
    mobile: '13800000001',
    shop_id: 301,
    parent_id: 0,
    CreatedAt: daysAgo(420),
  },
  {
    ID: 6,
    username: 'buyer02',
    nickname: '阿屿',
    avatar: '/pictures/avatar/face-2.svg',
    gender: 1,
    email: '',
    mobile: '13800000002',
    shop_id: 0,
    parent_id: 5,
    CreatedAt: daysAgo(60),
  },
  {
    ID: supplier,
    username: 'supplier01',
    nickname: '橙园阿山',
    avatar: '/pictures/avatar/face-3.svg',
    gender: 1,
    email: '',
    mobile: '13800000003',
    shop_id: 0,
    parent_id: 0,
    CreatedAt: daysAgo(300),
  },
]

/**
 * The shop stands under both ShopID and shop_id, so code that reads either spelling finds the same
 * number.
 */
const owner = (ID: number, userName: string, phone: string, ShopID: number): UserRecord => ({
  ID,
  userName,
  phone,
  ShopID,
  shop_id: ShopID,
  CreatedAt: daysAgo(500),
})

export const owners = [
  owner(5, 'owner01', '13700000001', 301),
  owner(6, 'owner02', '13700000002', 302),
  owner(7, 'owner03', '13700000003', 303),
  // The mall's own customer service.
  owner(8, 'owner04', '13700000004', 1),
  owner(9, 'owner05', '13700000005', 305),
]

/**
 * Several fields follow from the ID: 5 gives staff01, a mobile that ends in 1 and face-5.svg. Only
 * IDs from 5 to 13 leave a single digit from 1 to 9 for the name and the eleven-digit mobile.
 */
const assistant = (
  ID: number,
  [nickname, real_name, remark]: string[],
  role: string,
  role_status: number,
): UserRecord => ({
  ID,
  username: `staff0${ID - 4}`,
  nickname,
  real_name,
  remark,
  sex: ID === 6 ? 1 : 2,
  avatar: `/pictures/avatar/face-${ID}.svg`,
  mobile: `1360000000${ID - 4}`,
  shop_id: 301,
  role,
  role_status,
  CreatedAt: daysAgo(200),
})

export const assistants = [
  assistant(5, ['店长阿青', '沈青', '西湖区上门服务'], '0,1,2,3,4', 0),
  assistant(6, ['理货员小周', '周原', ''], '2', 2),
]

/**
 * The region is the same for each address; just the alias, the detail and the default flag vary.
 */
const address = (ID: number, alias: string, detail: string, isDefault: boolean) => ({
  ID,
  uid: 5,
  alias,
  name: '小满',
  address_mobile: '13800000001',
  formattedAddress: '浙江省 杭州市 西湖区',
  formattedCode: '10,0,2',
  address: detail,
  isDefault,
})

/**
 * One address of the buyer is the default, and no more than one.
 */
export const addresses = [
  address(1, '', '文三路橙屿小区3幢201', true),
  address(2, '', '南山路18号前台', false),
]
