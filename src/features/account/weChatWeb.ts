import { apiaxios } from '@/common/request'
import { buyer, getStorage, removeStorage, setStorage } from '@/common/session'
import { buildAddress } from '@/runtime/address'
import { toast } from '@/runtime/feedback'
import { redirect } from '@/runtime/page'
import { randomText } from '@/runtime/random'
import { type Page, topPage } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { signInPage, weChatReturn } from './hosts'
import { loginAfter } from './loginAfter'
import { isQuickPurchase, type Share } from '@/features/sharing/share'
import { homeTab, loginSkipTarget } from './signInTarget'
import { authoriseLink, loginOrRegisterUserForWx, type WeChatToken } from './weChat'

// Inside WeChat's own browser the whole app leaves for the authorisation and is started again by the answer,
// so what was going on is kept in the session.
declare module '@/common/session' {
  interface SessionRecord {
    /** What the authorisation is for: a sign-in, or a binding from the settings or from an order. */
    wxOAuthBeforePage: 'loginOrReg' | 'setting' | 'order'
    wxOAuthBeforePagePath: string
    wxOAuthBeforePageIsFast: boolean | 1 | 'true'
    wxOAuthBeforePageUrlParams: Share
    wxOAuthState: string
  }
}

/** A link for one authorisation. */
export function webAuthoriseLink() {
  const wxOAuthState = randomText()
  setStorage({ wxOAuthState })
  return authoriseLink('weixin', `${location.origin}/#/pages/weixininfo/wxuser/`, wxOAuthState)
}

export function startWebAuthorisation(share: Share) {
  const { path, query } = loginSkipTarget(share, signInPage.target, homeTab)
  setStorage({
    wxOAuthBeforePage: 'loginOrReg',
    wxOAuthBeforePagePath: buildAddress(path, query),
    wxOAuthBeforePageIsFast: isQuickPurchase(share),
    wxOAuthBeforePageUrlParams: share,
  })
  location.href = webAuthoriseLink()
}

/** Whether this is the answer to the last question; there is one to each. */
export function isAsked(state: string) {
  const asked = getStorage('wxOAuthState')
  removeStorage('wxOAuthState')
  return state === asked
}

/** Goes on with WeChat's answer. Ends on another page, or answers why it led nowhere, which the user was told. */
export async function finishWebAuthorisation(code: string, page: Page) {
  const reply = await apiaxios<{ resp?: WeChatToken }>({
    url: '/payment_form/wechatGetAccessToken',
    method: 'POST',
    data: JSON.stringify({ code }),
    loading: true,
    refused: msg => (msg ? `授权获取信息失败:${msg}` : '授权失败'),
    failed: '授权获取信息出错',
  })
  if (!reply.ok) return reply.why
  const token = reply.data.resp
  if (!token?.openid) {
    toast('没有获取到openid', { duration: 3000 })
    return 'refused'
  }
  if (getStorage('wxOAuthBeforePage') === 'loginOrReg') return signIn(token, page)
  await setOpenID(token, page)
}

async function signIn(token: WeChatToken, page: Page) {
  const path = getStorage('wxOAuthBeforePagePath')
  const isFast = [true, 1, 'true'].includes(getStorage('wxOAuthBeforePageIsFast') ?? false)
  const share = getStorage('wxOAuthBeforePageUrlParams') ?? {}

  const reply = await loginOrRegisterUserForWx(token, 'wx_browse')
  if (!reply.ok) return reply.why
  await loginAfter({
    user: { ...reply.data.reshopuser!, wx_openid: token.openid, wxUnionid: token.unionid },
    userType: buyer,
    token: reply.data.token,
    isNew: reply.data.isNewUserFromLoginOrReg ?? false,
    method: 'weChat',
    share,
    host: isFast ? { ...weChatReturn, ending: 'toast' } : weChatReturn,
    page,
    target: path ? { path } : homeTab,
  })
}

const settingsPage = '/pages/user/setting/setting'

/** Binds the WeChat account to the buyer who is signed in. */
async function setOpenID({ openid: wx_openid, unionid: wxUnionid }: WeChatToken, page: Page) {
  const reply = await apiaxios({
    url: '/shopuser/updateShopUserSpecificField',
    method: 'PUT',
    data: { ID: getStorage('uid'), wx_openid, wxUnionid, opt: 10 },
    loading: true,
    refused: msg => msg || '更新微信授权绑定失败',
    failed: '更新微信授权绑定出错',
  })
  // A user whose session has expired signs in first, and can bind again in the settings.
  let next = !reply.ok && reply.why === 'expired' ? '/pages/login/login' : settingsPage
  if (reply.ok) {
    toast('更新微信授权绑定成功，即将返回')
    setStorage({ userInfo: { ...getStorage('userInfo')!, wx_openid, wxUnionid } })
    const [from, path] = [getStorage('wxOAuthBeforePage'), getStorage('wxOAuthBeforePagePath')]
    if (from !== 'setting') next = (from === 'order' && path) || homeTab.path
    removeStorage('wxOAuthBeforePage')
    removeStorage('wxOAuthBeforePagePath')
  }
  await wait(500)
  if (topPage() === page) redirect(next)
}
