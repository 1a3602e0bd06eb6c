import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { request } from '@/runtime/http'
import { confirmOwnNumber, findOwnNumber, type OwnNumber } from '@/runtime/oauth'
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

async function exchange({ access_token, openid }: OwnNumber) {
  showLoading()
  try {
    const { data } = await request({
      url: `${settings.ownNumberService}/login`,
      method: 'POST',
      data: { access_token, openid },
    })
    return data as Answer
  } finally {
    hideLoading()
  }
}

/** Signs in with the number of this phone, which its carrier confirms; nothing when that did not work. */
export async function loginForOwnNumber(): Promise<SignInReply | undefined> {
  const number = await attempt(findOwnNumber(settings.ownNumberService), '预登录失败')
  if (!number) return
  const confirmed = confirmOwnNumber(number, ownNumberText).then(() => true)
  if (!(await attempt(confirmed, '一键登录失败'))) return

  const answer = await attempt(exchange(number), '获取本机手机号出错')
  if (!answer) return
  const reply = answer.result?.data
  if (reply?.code === 0) return reply.data
  toast(`获取本机手机号失败(${JSON.stringify(answer)})`)
}
