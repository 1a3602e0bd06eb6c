import { dialog } from '@/runtime/feedback'
import { useClosePage } from '@/runtime/page'
import { useDraft } from './useDraft'

/**
 * For the form of a record of the document store. Answers a function that adds the record, or changes the one with
 * this `_id`, and closes the page when that is done.
 */
export function useDocumentForm(collection: string, _id?: string) {
  const closePage = useClosePage()
  const store = useDraft(
    { create: `/${collection}/add`, update: `/${collection}/update`, idName: '_id' },
    _id,
  )
  return async (record: object) => {
    const reply = await store(record, {
      loading: true,
      hideToast: true,
      done: _id === undefined ? '新增成功' : '修改成功',
      refused: msg => msg || '请求服务失败',
      failed: '请求服务失败',
    })
    if (reply.ok) await closePage(500)
    else if (reply.why !== 'expired') await dialog({ message: reply.msg, alert: true })
  }
}
