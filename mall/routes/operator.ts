import type { FastifyInstance } from 'fastify'
import { escaped, htmlPage } from '../html'
import { inputOf, number, originOf, text } from '../input'
import type { Mall } from '../mall'
import { approved, refused, underReview } from '../seed/shops'

/** The operator's desk: what waits for a decision. */
export async function operator(app: FastifyInstance, { store }: Mall) {
  app.get('/operator', async (_request, reply) => {
    const waiting = store.shops.all().filter(shop => shop.audit_status === underReview)
    const forms = waiting.map(
      ({ ID, name }) => `<form method="post" action="/operator/shop"><h2>${escaped(name)}</h2>
        <input type="hidden" name="ID" value="${ID}">
        <p><input name="reason" placeholder="不通过的原因" aria-label="不通过的原因"></p>
        <button class="yes" name="audit_status" value="${approved}">通过</button>
        <button name="audit_status" value="${refused}">不通过</button></form>`,
    )
    return reply
      .type('text/html; charset=utf-8')
      .send(htmlPage('入驻审核', forms.join('') || '<p>没有待审核的申请</p>'))
  })

  // The web site's way to the console.
  app.get('/manage/', async (_request, reply) => reply.redirect('/operator'))

  app.post('/operator/shop', async (request, reply) => {
    // Only this desk's own forms decide, not a page that happens to be open beside it.
    if (request.headers.origin !== originOf(request)) return reply.code(403).send()
    const { ID, audit_status, reason } = inputOf(request)
    store.shops.update(ID, {
      audit_status: number(audit_status) === approved ? approved : refused,
      reason: text(reason),
    })
    return reply.redirect('/operator', 303)
  })
}
