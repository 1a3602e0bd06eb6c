/*
 * Plays the two outside parties that can vouch for a buyer: a consent page that sends a code back
 * to the client, and a carrier login that knows one fixed phone. The carrier's way ends in
 * `enter`, so an unknown number gets an account.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { escaped, sendPage } from '../../../html'
import { inputOf, originOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { apiReply } from '../../../replies'
import { enter } from '../entry'
import { weChatOf } from '../weChat'

/** Who knows a phone outside the mall: WeChat and the carrier. */
export function outsideAccounts(app: FastifyInstance, mall: Mall) {
  const { people } = mall
  const weChat = weChatOf(mall)

  app.get('/wechat/authorize', async (request, reply) => {
    const { redirect_uri, state } = inputOf(request)
    // canParse comes first because the URL constructor throws on text it cannot parse.
    const back = URL.canParse(text(redirect_uri)) && new URL(text(redirect_uri))
    // The code is handed only to pages of the origin that was asked.
    if (!back || back.origin !== originOf(request)) return reply.code(400).send('redirect_uri 参数错误')
    back.searchParams.set('state', text(state))
    // Taken before the code is added: the cancel link carries the state alone, the other one both.
    const refused = back.href
    back.searchParams.set('code', weChat.consent())
    return sendPage(
      reply,
      '微信登录',
      `<p>橙屿商城 申请使用你的昵称和头像</p>
        <a class="yes" href="${escaped(back.href)}">授权</a><a href="${escaped(refused)}">取消</a>`,
    )
  })

  /** The number of "this phone", which no account has at first. */
  const phone = { access_token: 'carrier-token-1', openid: 'carrier-openid-1', mobile: '13900000009' }

  // Shows the number as 139****0009; the full one is first used after the login below.
  app.get('/phone', async () => ({ ...phone, mobile: phone.mobile.replace(/(\d{3})\d{4}/, '$1****') }))

  app.post('/phone/login', async (request, reply) => {
    const { access_token, openid } = inputOf(request)
    if (access_token !== phone.access_token || openid !== phone.openid) {
      return { result: { data: apiReply.failure('本机号码授权无效', {}) } }
    }
    const { mobile } = phone
    const entered = enter(mall, reply, people.byMobile(buyer, mobile), { mobile })
    return { result: { data: apiReply.success(entered) } }
  })
}
