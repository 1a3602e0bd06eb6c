import type { PageOf, Paging } from '@/common/usePagedList'
import { apiaxios, withReason } from '@/common/request'
import { owner, signedIn, type UserRecord } from '@/common/session'
import { plainMobile } from '@/common/text'
import { dialog } from '@/runtime/feedback'

/** What the list is narrowed to; an empty text narrows nothing. */
interface StaffFilter {
  sex: number | ''
  role: number | ''
  keyword: string
}

const nobody = { ok: true as const, data: { list: [], total: 0 } }

/** The staff of the signed-in owner's shop; an empty list for all other users. */
export async function getStaff({ sex, keyword, ...filter }: StaffFilter, paging: Paging) {
  const { userType, shopID } = signedIn() ?? {}
  if (userType !== owner) return nobody
  return apiaxios<PageOf<UserRecord>>({
    url: '/shop_assistant/getShop_assistantList',
    data: {
      shop_id: shopID,
      ...paging,
      ...(sex !== '' && { sex }),
      notAllSex: sex !== '',
      ...(filter.role !== '' && { role: String(filter.role) }),
      roleCompatible: true,
      ...(keyword.trim() && { keyword: plainMobile(keyword.trim()) }),
    },
    refused: '查询员工列表失败',
    failed: '查询员工列表出错',
  })
}

/** Answers whether the owner has sent somebody away. */
export async function removeStaff(ID: number) {
  if (!(await dialog({ title: '提示', message: '确认删除该店员吗？' }))) return false
  const reply = await apiaxios({
    url: '/shop_assistant/deleteShop_assistant',
    method: 'DELETE',
    data: { ID },
    loading: true,
    done: '删除成功',
    refused: withReason('删除失败'),
    failed: '删除出错',
  })
  return reply.ok
}
