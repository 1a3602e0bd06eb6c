import type { FastifyInstance } from 'fastify'
import { inputOf } from '../input'
import type { Mall } from '../mall'
import { list } from '../store'

/** What the client asks for when it starts. */
export function start(app: FastifyInstance, { store }: Mall) {
  app.get('/bottom/getBottomList', async () => list(store.tabs.all(), {}))
  app.get('/template_style/getTemplate_styleList', async request =>
    list(store.styles.all(), inputOf(request)),
  )
}
