/*
 * Builds one HTML page out of what the desks report as waiting, and takes the decisions that its
 * forms send back. Each GET calls every desk's waiting again, so the page keeps no list of its
 * own. A pressed button posts to the route named after its desk, that desk's decide does the work,
 * and the browser is led back to the page.
 */
import type { FastifyInstance } from 'fastify'
import type { Desk } from './area'
import { escaped, sendPage } from './html'
import { inputOf, number, originOf, text } from './input'

/**
 * Only the first value counts as approval below; a choice button sends no audit_status, so it is
 * told apart by choice alone.
 */
const [approved, refused] = [3, 4]

/** The operator's page, on which everything waits that an area lays there. */
export function operator(app: FastifyInstance, desks: Record<string, Desk>) {
  app.get('/operator', async (_request, reply) => {
    // A desk without isDecided counts as 0 and comes before one with true; the sort is stable, so
    // equals keep the order of desks.
    const waitingFirst = Object.entries(desks).sort(
      ([, a], [, b]) => Number(a.isDecided ?? 0) - Number(b.isDecided ?? 0),
    )
    const forms = waitingFirst.flatMap(([desk, { waiting, isDecided, choices = {} }]) =>
      waiting().map(
        ({ ID, title, facts = [], pictures = [] }) => `<form method="post" action="/operator/${desk}">
        <h2>${escaped(title)}</h2>
        ${facts.map(fact => `<p>${escaped(fact)}</p>`).join('')}
        ${pictures.map(address => `<img src="${escaped(address)}" alt="" width="130">`).join('')}
        <input type="hidden" name="ID" value="${ID}">
        <p><input name="reason" placeholder="不通过的原因" aria-label="不通过的原因"></p>
        ${isDecided ? '' : `<button class="yes" name="audit_status" value="${approved}">通过</button>`}
        <button name="audit_status" value="${refused}">${isDecided ? '下架' : '不通过'}</button>
        ${Object.entries(choices)
          .map(([choice, name]) => `<button name="choice" value="${choice}">${name}</button>`)
          .join('')}</form>`,
      ),
    )
    return sendPage(reply, '审核', forms.join('') || '<p>没有待审核的申请</p>')
  })

  // The web site's way to the console.
  app.get('/manage/', async (_request, reply) => reply.redirect('/operator'))

  // Routes are registered once, so a desk added to the record later would show its forms but have
  // nowhere to post them. Since decide is taken out of its desk here, it is called without this.
  for (const [desk, { decide }] of Object.entries(desks)) {
    app.post(`/operator/${desk}`, async (request, reply) => {
      // Only this desk's own forms decide, not a page that happens to be open beside it.
      if (request.headers.origin !== originOf(request)) return reply.code(403).send()
      const { ID, audit_status, reason, choice } = inputOf(request)
      decide(number(ID), number(audit_status) === approved, text(reason), text(choice))
      // 303 turns the POST into a GET, so reloading the page does not send the decision again.
      return reply.redirect('/operator', 303)
    })
  }
}
