import { apiaxios } from '@/common/request'
import { buildAddress } from '@/runtime/address'
import { toast } from '@/runtime/feedback'
import { askForCode } from '@/runtime/oauth'
import { settings } from '@/store/settings'
import type { SignInReply } from './loginAfter'

export interface WeChatToken {
  access_token: string
  openid: string
  unionid: string
}

/** The page on which an outside party asks the user; `state` comes back with its answer. */
export function authoriseLink(provider: string, redirect_uri: string, state: string) {
  const query = {
    appid: settings.sp_appid,
    redirect_uri,
    response_type: 'code',
    scope: 'snsapi_userinfo',
    state,
  }
  return `${buildAddress(settings.oauthProviders[provider], query)}#wechat_redirect`
}

export function loginOrRegisterUserForWx({ access_token, openid, unionid }: WeChatToken, lrEnv: string) {
  return apiaxios<SignInReply>({
    url: '/shopuser/loginOrRegisterUserForWx',
    method: 'POST',
    data: JSON.stringify({ access_token, openid, unionid, lrEnv }),
    // Each authorisation has a token of its own.
    fingerprint: openid,
    loading: true,
    refused: msg => msg || '登录/注册失败',
    failed: '登录/注册出错',
  })
}

/** Lets the user's account with an outside party speak for them. Nothing when the user or a server refuses. */
export async function askForToken(provider: string) {
  const code = await askForCode((address, state) => authoriseLink(provider, address, state))
  if (!code) return
  const reply = await apiaxios<{ resp?: WeChatToken }>({
    url: '/payment_form/wechatGetAccessTokenOtherAppId',
    method: 'POST',
    data: JSON.stringify({ code }),
    loading: true,
    failed: '应用授权出错，请稍后重试',
  })
  if (reply.ok && !reply.data.resp) toast('应用授权失败，请稍后重试')
  return reply.ok ? reply.data.resp : undefined
}
