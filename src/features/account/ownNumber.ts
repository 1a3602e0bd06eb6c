import { exchange } from '@/common/request'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { confirmOwnNumber, findOwnNumber, type OwnNumber } from '@/runtime/oauth'
import { stayingHere } from '@/runtime/stack'
import { settings } from '@/store/settings'
import type { SignInReply } from './loginAfter'

export const ownNumberText = '本机号码一键登录/注册'

interface Answer {
  result?: { data?: { code: number; data: SignInReply } }
}

/** Runs a step; when it fails, its text is shown with the reason. */
async function attempt<T>(step: Promise<T>, failure: string) {
  try {
    return await step
  } catch (error) {
    toast(`${failure}(${JSON.stringify((error as Error).message)})`)
  }
}

function readReply(body: unknown) {
  const reply = (body as Answer).result?.data
  if (!reply) throw new Error('没有登录结果')
  return reply
}

function enter({ access_token, openid }: OwnNumber) {
  const sent = { url: `${settings.ownNumberService}/login`, method: 'POST', data: { access_token, openid } }
  showLoading()
  // The carrier gives a new token at each try, but the number is the same.
  return exchange(sent, readReply, { fingerprint: 'own number' }).finally(hideLoading)
}

/** Signs in with the number of this phone, which its carrier confirms; nothing when that did not work. */
export async function loginForOwnNumber(): Promise<SignInReply | undefined> {
  const isHere = stayingHere()
  const number = await attempt(findOwnNumber(settings.ownNumberService), '预登录失败')
  if (!number || !isHere()) return
  const confirmed = confirmOwnNumber(number, ownNumberText).then(() => true)
  if (!(await attempt(confirmed, '一键登录失败'))) return

  const reply = await attempt(enter(number), '获取本机手机号出错')
  if (reply?.code === 0) return reply.data
  if (reply) toast(`获取本机手机号失败(${JSON.stringify(reply)})`)
}
