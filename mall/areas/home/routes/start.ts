/*
 * Answers with the tabs, styles and dictionaries; the first two come from the store, the last from
 * a constant here.
 */
import type { FastifyInstance } from 'fastify'
import { inputOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { list } from '../../../store'

const dictionaries: Record<string, { value: number; label: string }[]> = {
  serves: [
    { value: 0, label: '特殊商品，不支持无理由退换' },
    { value: 1, label: '7天无理由退换货' },
  ],
}

/** What the client asks for when it starts. */
export function start(app: FastifyInstance, { store }: Mall) {
  // The empty input means that nothing in the request can narrow the tabs.
  app.get('/bottom/getBottomList', async () => list(store.tabs.all(), {}))
  app.get('/template_style/getTemplate_styleList', async request =>
    list(store.styles.all(), inputOf(request)),
  )
  // A type without an entry, such as 'sizes', gets an empty array.
  app.get('/sysDictionary/findSysDictionary', async request => ({
    resysDictionary: { sysDictionaryDetails: dictionaries[text(inputOf(request).type)] ?? [] },
  }))
}
