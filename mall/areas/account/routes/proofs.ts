import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer, owner } from '../../../../src/common/session'
import { proofKinds } from '../../../../src/features/account/proofs'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'

/** What users hand in for the operator to decide on. */
export function reviewed(app: FastifyInstance, { store, sessions, speaker, files }: Mall) {
  const proofsOf = (id: number) => store.proofs.all().filter(({ user_id }) => user_id === id)

  app.get('/veteran_or_disabled/getVeteranOrDisabledByUserID', async request => ({
    list: proofsOf(sessions.own(request, buyer, inputOf(request).user_id).id),
  }))

  /** There is one of each kind: what comes again, also after a lost answer, takes its place. */
  async function file(request: FastifyRequest) {
    const input = inputOf(request)
    const asking = sessions.own(request, buyer, input.user_id)
    const user_id = asking.id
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
    const photos = [text(input[kind.field]), proof.id_card_front, proof.id_card_verso]
    if (!photos.every(photo => files.isFrom(request, photo, asking)))
      throw new Refusal('请上传自己的证件照片')
    const before = proofsOf(user_id).find(({ audit_type }) => audit_type === kind.audit_type)
    return before ? store.proofs.update(before.ID, proof) : store.proofs.create(proof)
  }
  app.post('/veteran_or_disabled/createVeteranOrDisabled', file)
  app.put('/veteran_or_disabled/updateVeteranOrDisabled', file)

  const applicationOf = (shop: number) => store.supplierShops.all().find(({ shop_id }) => shop_id === shop)

  function ownShop(request: FastifyRequest) {
    const { userType, shop } = speaker(request)
    if (userType !== owner || number(inputOf(request).shop_id) !== shop)
      throw new Refusal('只能操作自己的数据')
    return shop
  }

  app.get('/shop_apply_supplier/getShopApplySupplier', async request => ({
    readdress: applicationOf(ownShop(request)),
  }))

  /** Status 3 applies; with 0 an applicant says that nobody else may supply the shop. */
  app.post('/shop_apply_supplier/createShopApplySupplier', async request => {
    const applicant = store.owners.find(sessions.applicant(request))
    const shop_id = applicant?.ShopID ?? ownShop(request)
    const before = applicationOf(shop_id)
    if (before?.status === 1) throw new Refusal('已经通过申请')
    const status = number(inputOf(request).status) === 3 ? 3 : 0
    if (before) return store.supplierShops.update(before.ID, { status })
    return store.supplierShops.create({ shop_id, status })
  })
}
