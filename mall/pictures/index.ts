/*
 * Registers the routes that serve the mall's drawings as SVG. `pictures` gives `drawn` a table of
 * draw functions, and `drawn` makes one route for each kind in it. A requested name first has to
 * pass `isName`; then the kind's function turns it into SVG text, which `sendDrawing` sends, or
 * the reply is an empty 404. The logo has a fixed route, and the QR codes have their own because
 * their content depends on the request as well as on the name.
 */
import type { FastifyInstance, FastifyReply } from 'fastify'
import encodeQR from 'qr'
import { tabIcon } from '../../src/features/app/tabIcons'
import { originOf } from '../input'
import { bannerPicture, hotBadge, titlePicture } from './banners'
import { numberIn } from './frame'
import { goodsPicture, iconPicture } from './goods'
import { face, logo, shopMark, shopSign } from './marks'
import { posterPicture } from './posters'

/**
 * These names win over the numbered faces; `pictures` looks here first and draws any other avatar
 * name by its number.
 */
const avatars: Record<string, string> = { buyer: face(0), staff: face(3), shop: shopMark }

/** Names that every object knows are no pictures: "constructor", "toString-on". */
const isName = (name: string) => !name.split('-').some(part => part in {})

/**
 * 86400 seconds is one day, so a changed drawing can stay unseen for that long under the same
 * address.
 */
const sendDrawing = (reply: FastifyReply, svg: string) =>
  reply.type('image/svg+xml').header('cache-control', 'public, max-age=86400').send(svg)

/** Serves drawings below a folder for each kind; a picture's address says what it shows. */
export function drawn(app: FastifyInstance, kinds: Record<string, (name: string) => string | undefined>) {
  for (const [kind, draw] of Object.entries(kinds))
    app.get<{ Params: { name: string } }>(`/${kind}/:name.svg`, async (request, reply) => {
      const { name } = request.params
      // The name check runs first because the draw functions look names up in plain objects, where
      // "constructor" would find an inherited function instead of a picture.
      const svg = isName(name) && draw(name)
      // A refused name gives false and an unknown one may give undefined; both end here, and so
      // would an empty drawing.
      if (!svg) return reply.code(404).send()
      return sendDrawing(reply, svg)
    })
}

/** Everything that the mall shows is drawn, here or by the areas. */
export function pictures(app: FastifyInstance) {
  app.get('/logo.svg', async (_request, reply) => sendDrawing(reply, logo))
  drawn(app, {
    tab: tabIcon,
    goods: goodsPicture,
    icon: iconPicture,
    avatar: name => avatars[name] ?? face(numberIn(name)),
    shop: shopSign,
    banner: bannerPicture,
    title: titlePicture,
    poster: posterPicture,
    // Any name but "hot" gives undefined, which `drawn` answers with 404.
    badge: name => (name === 'hot' ? hotBadge : undefined),
  })

  /** Where each code leads. */
  const targets: Record<string, string> = { home: '/', app: '/outside/ChengYu_Mall.apk' }
  app.get<{ Params: { name: string } }>('/qr/:name.svg', async (request, reply) => {
    const { name } = request.params
    // Without `isName`, a name such as "toString" would find an inherited function here and pass
    // the check below.
    const path = isName(name) && targets[name]
    if (!path) return reply.code(404).send()
    const code = encodeQR(originOf(request) + path, 'svg')
    // This does not go through `sendDrawing`: the code contains the origin of this request, so one
    // address can stand for different pictures, and a public day-long cache could hand out the
    // wrong one. With a string pattern, `replace` changes just the first "<svg", the root tag.
    return reply
      .type('image/svg+xml')
      .send(code.replace('<svg', '<svg width="480" height="480" style="background:#fff"'))
  })
}
