/*
 * Takes in proof pictures from users and puts them before the operator. Filing stores a row with
 * examine_status 0, the desk lists the rows with that status, and a decision writes 1 or 2 back to
 * the same row. Filing the same kind again sets it back to 0, so a proof that was already decided
 * returns to the desk.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { proofKinds } from '../../../../src/features/account/proofs'
import type { Desk } from '../../../area'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'

/** What users hand in for the operator to decide on. */
export function proofs(app: FastifyInstance, { store, sessions, files }: Mall) {
  const proofsOf = (id: number) => store.proofs.all().filter(({ user_id }) => user_id === id)

  app.get('/veteran_or_disabled/getVeteranOrDisabledByUserID', async request => ({
    list: proofsOf(sessions.own(request, buyer, inputOf(request).user_id).id),
  }))

  /** There is one of each kind: what comes again, also after a lost answer, takes its place. */
  async function file(request: FastifyRequest) {
    const input = inputOf(request)
    const asking = sessions.own(request, buyer, input.user_id)
    const user_id = asking.id
    // The kind has to be known first, because it names the field in which the third picture is
    // sent and stored.
    const kind = proofKinds.find(({ audit_type }) => audit_type === number(input.audit_type))
    if (!kind) throw new Refusal('认证类型不正确')
    const proof = {
      user_id,
      audit_type: kind.audit_type,
      [kind.field]: text(input[kind.field]),
      id_card_front: text(input.id_card_front),
      id_card_verso: text(input.id_card_verso),
      examine_status: 0,
      reason: '',
    }
    // All three pictures have to pass before anything is written, so a failed attempt leaves the
    // former proof as it was.
    const photos = [text(input[kind.field]), proof.id_card_front, proof.id_card_verso]
    if (!photos.every(photo => files.isFrom(request, photo, asking)))
      throw new Refusal('请上传自己的证件照片')
    // An update keeps the row's ID but resets status and reason: a proof refused with a reason
    // waits again without one.
    const before = proofsOf(user_id).find(({ audit_type }) => audit_type === kind.audit_type)
    return before ? store.proofs.update(before.ID, proof) : store.proofs.create(proof)
  }
  app.post('/veteran_or_disabled/createVeteranOrDisabled', file)
  app.put('/veteran_or_disabled/updateVeteranOrDisabled', file)
}

/** Proofs that wait for the operator. */
export const proofDesk = ({ store }: Mall): Desk => ({
  waiting: () =>
    store.proofs
      .all()
      .filter(({ examine_status }) => examine_status === 0)
      .map(proof => {
        // Filing takes audit_type from proofKinds, so a row stored there has its kind in this
        // list.
        const kind = proofKinds.find(({ audit_type }) => audit_type === proof.audit_type)!
        const name = store.buyers.find(proof.user_id)?.nickname
        const pictures = [proof.id_card_front, proof.id_card_verso, proof[kind.field]!]
        return { ID: proof.ID, title: `${name}：${kind.title}`, pictures }
      }),
  // Both outcomes take the proof off the waiting list; booking an order looks for status 1 when it
  // reckons the cashback.
  decide: (ID, isApproved, reason) => store.proofs.update(ID, { examine_status: isApproved ? 1 : 2, reason }),
})
