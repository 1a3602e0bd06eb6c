import type { FastifyInstance } from 'fastify'
import { sendPage } from '../../../html'
import { inputOf, number } from '../../../input'
import { cities } from '../../goods/cities'

/** What a phone finds outside the mall: the install package, and the services that know where it is. */
export function outsideServices(app: FastifyInstance) {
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
