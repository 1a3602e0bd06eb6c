import { apiaxios, type Reply } from '@/common/request'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'

/** The account may still have a password of an earlier try, whose answer was lost. `as` are the user's headers. */
export async function replacePassword(
  userType: keyof typeof settings.userTypeUrlMap,
  uid: number,
  tried: string[],
  newPassword: string,
  as?: Record<string, string>,
): Promise<Reply<unknown>> {
  for (const password of tried.filter(other => other !== newPassword)) {
    const changed = await apiaxios({
      url: settings.userTypeUrlMap[userType].updPwd,
      method: 'PUT',
      header: as,
      data: { uid, password, newPassword, opt: 5 },
      hideToast: true,
    })
    if (!changed.ok && changed.why === 'failed') toast('更改出错')
    if (changed.ok || changed.why === 'failed') return changed
  }
  return { ok: true, data: {} }
}
