import type { FastifyInstance } from 'fastify'
import { proofKinds } from '../src/features/account/proofs'
import type { Desk } from './area'
import { areaRoutes } from './areas'
import { escaped, sendPage } from './html'
import { inputOf, number, originOf, text } from './input'
import type { Mall } from './mall'
import { approved, refused } from './areas/shop/seed/shops'

/** What waits for a decision of the operator. */
function openDesks(mall: Mall): Record<string, Desk> {
  const { store } = mall
  const shopName = (ID: number) => store.shops.find(ID)?.name ?? ''
  return {
    supplierShop: {
      waiting: () =>
        store.supplierShops
          .all()
          .filter(({ status }) => status === 3)
          .map(({ ID, shop_id }) => ({ ID, title: `${shopName(shop_id)}：申请成为供应商店铺` })),
      decide: (ID, isApproved) => store.supplierShops.update(ID, { status: isApproved ? 1 : 2 }),
    },
    proof: {
      waiting: () =>
        store.proofs
          .all()
          .filter(({ examine_status }) => examine_status === 0)
          .map(proof => {
            const kind = proofKinds.find(({ audit_type }) => audit_type === proof.audit_type)!
            const name = store.buyers.find(proof.user_id)?.nickname
            const pictures = [proof.id_card_front, proof.id_card_verso, proof[kind.field]!]
            return { ID: proof.ID, title: `${name}：${kind.title}`, pictures }
          }),
      decide: (ID, isApproved, reason) =>
        store.proofs.update(ID, { examine_status: isApproved ? 1 : 2, reason }),
    },
    ...Object.assign({}, ...areaRoutes.map(({ desks }) => desks?.(mall))),
  }
}

export async function operator(app: FastifyInstance, mall: Mall) {
  const desks = openDesks(mall)

  app.get('/operator', async (_request, reply) => {
    const forms = Object.entries(desks).flatMap(([desk, { waiting, isDecided, choices = {} }]) =>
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

  for (const [desk, { decide }] of Object.entries(desks)) {
    app.post(`/operator/${desk}`, async (request, reply) => {
      // Only this desk's own forms decide, not a page that happens to be open beside it.
      if (request.headers.origin !== originOf(request)) return reply.code(403).send()
      const { ID, audit_status, reason, choice } = inputOf(request)
      decide(number(ID), number(audit_status) === approved, text(reason), text(choice))
      return reply.redirect('/operator', 303)
    })
  }
}
