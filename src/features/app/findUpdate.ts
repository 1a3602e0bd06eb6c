import { apiaxios } from '@/common/request'
import { signedIn } from '@/common/session'
import { pkgName, platformArr } from '@/features/sharing/landing/appStores'
import { openOutside } from '@/runtime/device'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { type Page, stayingHere } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import { type Edition, isNewer, offerUpdate, updatesItself } from './appUpdate'

/** Whether this user is one of the testers, who get new editions first. */
async function findUserIsPbeUser() {
  const user = signedIn()
  if (!user?.userType) return false
  const reply = await apiaxios<{ list?: unknown[] }>({
    url: '/pbeUser/getPbeUserList',
    data: { uid: user.uid, userType: user.userType, app_id: settings.appId, page: 1, pageSize: 10 },
    loading: true,
    hideToast: true,
  })
  return reply.ok && !!reply.data.list?.length
}

async function findEdition() {
  const isHere = stayingHere()
  const path = (await findUserIsPbeUser()) ? 'getEditionManageList' : 'getEditionList'
  const reply = await apiaxios<{ list?: Edition[] }>({
    url: `/edition/${path}`,
    data: {
      app_id: settings.appId,
      edition_issue: 1,
      edition_number_current: settings.versionCode,
    },
    loading: true,
    refused: '获取版本更新失败',
    failed: '获取版本更新出错',
  })
  if (!reply.ok || !isHere()) return
  const edition = reply.data.list?.[0]
  if (edition && isNewer(edition)) offerUpdate(edition)
  else toast('已是最新版本')
}

/** What the user reads when the phone lacks the store that the app came from. */
const missingStore: Record<string, string> = { yyb: '没有安装应用宝', xiaomi: '没有小米应用市场' }

async function openStore(page: Page) {
  const { channel } = settings
  const store = platformArr.find(({ value }) => value === channel)
  if (store && !store.baseUrl) return open('/pages/tabBar/user/download')

  const hasOwnScheme = store && !(channel in missingStore)
  location.href = (hasOwnScheme ? store.baseUrl : 'market://details?id=') + pkgName
  // A browser does not tell whether a store has opened, but then this page is covered.
  await wait(2000)
  if (!page.visible || !missingStore[channel]) return
  toast(missingStore[channel], { duration: 1000 })
  await wait(300)
  if (channel === 'yyb') openOutside(store!.baseUrl + pkgName)
}

/** The user asks for a newer version: it comes from where this one came from. Always answers something. */
export const findUpdate = (page: Page) => (updatesItself ? findEdition() : openStore(page))
