import { apiaxios } from '@/common/request'
import { dialog } from '@/runtime/feedback'
import { useClosePage } from '@/runtime/page'

/**
 * For the form of a record of the document store. Answers a function that adds the record, or changes it where it has
 * an `_id`, and closes the page when that is done.
 */
export function useDocumentForm(collection: string) {
  const closePage = useClosePage()
  return async (record: { _id?: string; [field: string]: unknown }) => {
    const isNew = record._id === undefined
    const reply = await apiaxios({
      url: `/${collection}/${isNew ? 'add' : 'update'}`,
      method: isNew ? 'POST' : 'PUT',
      isNew,
      data: JSON.stringify(record),
      loading: true,
      hideToast: true,
      done: isNew ? '新增成功' : '修改成功',
      refused: msg => msg || '请求服务失败',
      failed: '请求服务失败',
    })
    if (reply.ok) await closePage(500)
    else if (reply.why !== 'expired') await dialog({ message: reply.msg, alert: true })
  }
}
