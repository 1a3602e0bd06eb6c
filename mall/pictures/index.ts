import type { FastifyInstance } from 'fastify'
import encodeQR from 'qr'
import { hum, storageGuide } from '../areas/chat/media'
import { greetingPicture } from '../areas/coupon/pictures'
import { frontPicture } from '../areas/storefront/pictures'
import { originOf } from '../input'
import { bannerPicture, hotBadge, titlePicture } from './banners'
import { numberIn } from './frame'
import { goodsPicture, iconPicture } from './goods'
import { face, logo, shopMark, shopSign } from './marks'
import { posterPicture } from './posters'
import { tabIcon } from './tabs'

const avatars: Record<string, string> = { buyer: face(0), staff: face(3), shop: shopMark }

/** Names that every object knows are no pictures: "constructor", "toString-on". */
const isName = (name: string) => !name.split('-').some(part => part in {})

/** Everything the mall shows is drawn here; a picture's address says what it shows. */
export async function pictures(app: FastifyInstance) {
  const serve = (path: string, draw: (name: string) => string | undefined) =>
    app.get<{ Params: { name: string } }>(path, async (request, reply) => {
      const { name = '' } = request.params
      const svg = isName(name) && draw(name)
      if (!svg) return reply.code(404).send()
      return reply.type('image/svg+xml').header('cache-control', 'public, max-age=86400').send(svg)
    })
  serve('/logo.svg', () => logo)
  serve('/tab/:name.svg', tabIcon)
  serve('/goods/:name.svg', goodsPicture)
  serve('/icon/:name.svg', iconPicture)
  serve('/avatar/:name.svg', name => avatars[name] ?? face(numberIn(name)))
  serve('/shop/:name.svg', shopSign)
  serve('/front/:name.svg', frontPicture)
  serve('/greeting/:name.svg', greetingPicture)
  serve('/banner/:name.svg', bannerPicture)
  serve('/title/:name.svg', titlePicture)
  serve('/poster/:name.svg', posterPicture)
  serve('/badge/hot.svg', () => hotBadge)

  app.get<{ Params: { seconds: string } }>('/voice/:seconds.wav', async (request, reply) => {
    const seconds = Number(request.params.seconds)
    if (!(seconds >= 1 && seconds <= 60)) return reply.code(404).send()
    return reply.type('audio/wav').send(hum(Math.floor(seconds)))
  })
  app.get('/file/storage.txt', async (_, reply) => reply.type('text/plain; charset=utf-8').send(storageGuide))

  /** Where each code leads. */
  const targets: Record<string, string> = { home: '/', app: '/outside/ChengYu_Mall.apk' }
  app.get<{ Params: { name: string } }>('/qr/:name.svg', async (request, reply) => {
    const { name } = request.params
    const path = isName(name) && targets[name]
    if (!path) return reply.code(404).send()
    const code = encodeQR(originOf(request) + path, 'svg')
    return reply
      .type('image/svg+xml')
      .send(code.replace('<svg', '<svg width="480" height="480" style="background:#fff"'))
  })
}
