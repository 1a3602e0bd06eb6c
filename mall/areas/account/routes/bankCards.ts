/*
 * Lists, binds and removes bank cards. Each handler first works out the holder from the speaker,
 * and cardsOf narrows the store to that holder, so the checks for duplicates and for deletion see
 * no other cards. Staff are refused before anything is written.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer, owner, staff } from '../../../../src/common/session'
import { type BankCard, bankCardFault } from '../../../../src/features/account/bankCard'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'

/** A card without its full number: the first digits name the bank, the last ones tell cards apart. */
const masked = ({ bankCardNo, ...card }: BankCard) => ({
  ...card,
  bankCardNo: bankCardNo.replace(/(?<=.{6}).(?=.{4})/g, '*'),
})

/** A card belongs to a buyer or to a shop, whose staff see it and leave it as it is. */
export function bankCards(app: FastifyInstance, { speaker, store }: Mall) {
  // Owners and staff both resolve to the shop under the owner type, which is why staff see the
  // same cards as their owner.
  function holderOf(request: FastifyRequest) {
    const { userType, id, shop } = speaker(request)
    return userType === buyer ? { userId: id, userType } : { userId: shop, userType: owner }
  }
  function cardsOf(request: FastifyRequest) {
    const holder = holderOf(request)
    // Both fields must match: a buyer with ID 3 and a shop with ID 3 are different holders.
    return store.bankCards
      .all()
      .filter(({ userId, userType }) => userId === holder.userId && userType === holder.userType)
  }
  function refuseStaff(request: FastifyRequest) {
    if (speaker(request).userType === staff) throw new Refusal('没有权限')
  }

  app.get('/bindingBankCard/getBindingBankCardList', async request => {
    const input = inputOf(request)
    if (number(input.userId) !== holderOf(request).userId) throw new Refusal('只能查看自己的银行卡')
    const cards = cardsOf(request)
    // Masking leaves the first six and last four characters, so a number of 16 digits shows six
    // stars between them.
    return list(speaker(request).userType === staff ? cards.map(masked) : cards, input)
  })

  app.post('/bindingBankCard/createBindingBankCard', async request => {
    refuseStaff(request)
    const input = inputOf(request)
    const holder = holderOf(request)
    const bankCardNo = text(input.bankCardNo)
    const fault = bankCardFault(bankCardNo)
    if (fault) throw new Refusal(fault)
    // The first test also stops a holder whose shop ID is zero or missing, which a request with a
    // matching value could otherwise pass.
    if (!holder.userId || number(input.userId) !== holder.userId) throw new Refusal('只能绑定自己的银行卡')
    if (cardsOf(request).some(card => card.bankCardNo === bankCardNo)) throw new Refusal('该银行卡已绑定')
    store.bankCards.create({ ...holder, bankCardNo })
    return {}
  })

  app.delete('/bindingBankCard/deleteBindingBankCard', async request => {
    refuseStaff(request)
    const id = number(inputOf(request).id)
    // Looking among the holder's own cards makes a card of somebody else appear not to exist.
    if (!cardsOf(request).some(({ ID }) => ID === id)) throw new Refusal('银行卡不存在')
    store.bankCards.delete(id)
    return {}
  })
}
