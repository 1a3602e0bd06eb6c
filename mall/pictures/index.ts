import type { FastifyInstance } from 'fastify'
import { face, logo, shopMark } from './marks'
import { tabIcon } from './tabs'

const avatars: Record<string, string> = { buyer: face(0), staff: face(3), shop: shopMark }

/** Everything the mall shows is drawn here; a picture's address says what it shows. */
export async function pictures(app: FastifyInstance) {
  const serve = (path: string, draw: (name: string) => string | undefined) =>
    app.get<{ Params: { name: string } }>(path, async (request, reply) => {
      const svg = draw(request.params.name)
      if (!svg) return reply.code(404).send()
      return reply.type('image/svg+xml').header('cache-control', 'max-age=86400').send(svg)
    })
  serve('/logo.svg', () => logo)
  serve('/tab/:name.svg', tabIcon)
  serve('/avatar/:name.svg', name => avatars[name] ?? face(Number(name.replace('face-', '')) || 0))
  serve('/shop/:name.svg', () => shopMark)
}
