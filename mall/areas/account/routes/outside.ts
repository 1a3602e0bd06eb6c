import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { enter } from '../entry'
import { escaped, sendPage } from '../../../html'
import { inputOf, number, originOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { apiReply } from '../../../replies'
import { cities } from '../../home/cities'

/** The parties outside the mall that a phone would meet: WeChat, the carrier, the map and the IP service. */
export async function outside(app: FastifyInstance, mall: Mall) {
  const { people, weChat } = mall

  app.get('/wechat/authorize', async (request, reply) => {
    const { redirect_uri, state } = inputOf(request)
    const back = URL.canParse(text(redirect_uri)) && new URL(text(redirect_uri))
    if (!back || back.origin !== originOf(request)) return reply.code(400).send('redirect_uri 参数错误')
    back.searchParams.set('state', text(state))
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

  app.get('/ChengYu_Mall.apk', async (_request, reply) =>
    sendPage(
      reply,
      '橙屿商城',
      '<p>本地商城没有安装包，请直接使用网页版。</p><a class="yes" href="/">打开商城</a>',
    ),
  )

  app.get('/ip/json', async request => ({ ip: request.ip }))

  /** The nearest known city to a gcj02 position. */
  app.get('/regeo', async request => {
    const { lng, lat } = inputOf(request)
    const away = (city: (typeof cities)[number]) => Math.hypot(city.lng - number(lng), city.lat - number(lat))
    const { province, city, district } = cities.reduce((a, b) => (away(a) <= away(b) ? a : b))
    return { province, city, district, address: `${province === city ? '' : province}${city}${district}` }
  })
}
