/*
 * Gives one buyer two invoice headers, ID 1 for a person and ID 2 for a company with its tax
 * number and bank.
 */
import type { Seed } from '../../mall'
import type { Row } from '../../store'
import { buyers } from '../account/seed/people'
import type { HeaderFields } from './tables'

/**
 * The first buyer of the account seed, so reordering that list hands the headers to someone else.
 */
const [{ ID: user_id }] = buyers

export const invoiceHeaders: (HeaderFields & Row & { user_id: number })[] = [
  {
    ID: 1,
    user_id,
    type_index: 0,
    head_index: 0,
    head: '林小满',
    taxi_d: '',
    address: '',
    phone: '',
    bank: '',
    bank_num: '',
  },
  {
    ID: 2,
    user_id,
    type_index: 1,
    head_index: 1,
    head: '杭州青禾设计有限公司',
    taxi_d: '91330106MA2ABCDE5X',
    address: '杭州市西湖区文三路118号',
    phone: '057188000118',
    bank: '西湖银行文三支行',
    bank_num: '3301040160000118',
  },
]

export const invoiceSeed: Seed = { invoiceHeaders }
