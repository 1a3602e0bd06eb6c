import { askMessages } from '@/common/messaging'
import { formHeaders } from '@/common/request'
import { settings } from '@/store/settings'

/** Sets fields of a record, without a word to the user. The service takes them as a form. */
export const report = (path: string, id: number, fields: Record<string, number>) =>
  askMessages(path, {
    method: 'PUT',
    header: formHeaders,
    data: { website: settings.website, id, ...fields },
    idempotent: true,
    hideToast: true,
  })

let told: Promise<unknown> = Promise.resolve()
/** Settles once the service has heard of all visits: until then it counts as unread what has been read. */
export const visitsTold = () => told
function tell(...visit: Parameters<typeof report>) {
  const mine = report(...visit)
  told = told.then(() => mine)
}

/** Times are unix seconds. */
export const enterConversation = (id: number, lastEntryTime: number) =>
  tell('updateChatSessionEntryTimeById', id, { lastEntryTime })

/** `lastLeaveTime` is when the user last saw the room as it was: what was said later is still unread. */
export const leaveConversation = (id: number, lastLeaveTime: number) =>
  tell('updateChatSessionLeaveTimeById', id, { lastLeaveTime })
