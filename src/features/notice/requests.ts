import { askMessages } from '@/common/messaging'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { RequestOptions } from '@/common/request'
import { buyer, type User } from '@/common/session'
import type { Notice } from './records'
import { isForReader } from './unread'

/** Notices that match `data`, such as an audience or a shop; the service knows who asks. */
export const getNotices = (data: object, { page, pageSize }: Paging) =>
  askMessages<PageOf<Notice>>('getnotificationlist', {
    method: 'POST',
    data: { ...data, page, rows: pageSize },
    refused: '通知获取失败',
    failed: '通知获取出错',
  })

function addressee(user: User | undefined) {
  if (!user) return { accept: 5 }
  const shop_id = user.shopID ?? ''
  return user.userType === buyer ? { user_id: user.wsUserId, shop_id } : { shop_id, user_is_shop: '1' }
}

/** The newest notice for a user or a guest, if there is one; nothing when that can't be learned. */
export async function getNewestNotice(user: User | undefined): Promise<Notice[] | undefined> {
  const reply = await getNotices(addressee(user), { page: 1, pageSize: 1 })
  if (!reply.ok) return
  return (reply.data.list ?? []).filter(({ accept }) => isForReader(accept, user?.userType ?? 0))
}

export const findNotice = (ID: number | string) =>
  askMessages<{ data?: Notice }>('findnotification', {
    method: 'POST',
    data: { ID },
    refused: msg => msg || '通知详情获取失败',
    failed: '通知详情获取出错',
  })

/** Shows a notice to those whom it is for, or hides it from them. */
export const showNotice = (ID: number, is_show: boolean, more?: Partial<RequestOptions>) =>
  askMessages('updateNotificationShowByID', {
    method: 'POST',
    data: { ID, is_show },
    loading: true,
    done: '消息更新成功',
    refused: msg => msg || '消息更新失败',
    failed: '消息更新出错',
    ...more,
  })
