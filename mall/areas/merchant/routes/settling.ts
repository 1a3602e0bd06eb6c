import type { FastifyInstance } from 'fastify'
import { owner } from '../../../../src/common/session'
import { applicationFields, terms } from '../../../../src/features/merchant/application/fields'
import { storeGroups } from '../../../../src/features/merchant/application/storeTypes'
import type { Desk } from '../../../area'
import { type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { expired, Refusal } from '../../../replies'
import { smsCodesOf } from '../../account/smsCodes'
import { approved, refused, underReview, unfinished } from '../../shop/states'

const types = storeGroups.flatMap(group => group.types)

/** What an application can show. */
const pictureNames = [
  'business_license',
  'legal_person_front_id',
  'legal_person_back_id',
  'trademark_registration_certificate',
  'first_level_exclusive_power_of_attorney',
  'exclusive_power_of_attorney',
]
const textNames = [
  'unified_social_credit_code',
  'business_license_no',
  'business_term',
  'term_of_validity',
  'company_address',
  'nature_business',
]

/** From a registration to the application that the operator decides on. */
export function settlingRoutes(app: FastifyInstance, mall: Mall) {
  const { store, people, sessions, files } = mall
  const smsCodes = smsCodesOf(mall)

  function freeName(value: unknown, own?: number) {
    const name = text(value)
    const fault = applicationFields(types[0]).name.check?.(name)
    if (fault) throw new Refusal(fault)
    if (store.shops.all().some(shop => shop.name === name && shop.ID !== own)) {
      throw new Refusal('店铺名字已被使用')
    }
    return name
  }

  app.post('/user/shopRegister', async request => {
    const input = inputOf(request)
    const name = freeName(input.nickName)
    const [userName, phone, password] = [input.userName, input.phone, input.passWord].map(text)
    const { account, password: rule } = applicationFields(types[0])
    const fault = account.check?.(userName) ?? rule.check?.(password)
    if (fault) throw new Refusal(fault)
    // Asked before the code is used up, so that another name can be tried with it.
    if (people.byAccount(owner, userName)) throw new Refusal('该账号已被注册')
    if (people.byMobile(owner, phone)) throw new Refusal('该手机号已被注册')
    smsCodes.use(input.smsCodeId, phone, text(input.smsCode))

    const user = people.register(owner, { userName, phone }, password)
    const shop = store.shops.create({
      name,
      usernames: userName,
      mobile: phone,
      head_img: '',
      audit_status: unfinished,
    })
    Object.assign(user, { ShopID: shop.ID, shop_id: shop.ID })
    return { user, token: sessions.startApplication(user.ID) }
  })

  function papersIn(input: Input, origin: (address: string) => boolean) {
    const pictures = pictureNames.map(name => [name, text(input[name])]).filter(([, address]) => address)
    if (!pictures.every(([, address]) => origin(address))) throw new Refusal('请上传证件照片')
    if (!pictures.length) throw new Refusal('请上传证件照片')
    return {
      pictures: Object.fromEntries(pictures) as Record<string, string>,
      texts: Object.fromEntries(textNames.map(name => [name, text(input[name])])),
    }
  }

  /** An answer may get lost: what is under review can be handed in again, but no open shop is touched. */
  app.put('/shop/updateShop', async request => {
    const input = inputOf(request)
    const shop = store.shops.find(store.owners.find(sessions.applicant(request))?.ShopID)
    if (!shop) throw expired('申请已超时，请重新登录商家账号后继续')
    if (shop.ID !== number(input.ID)) throw new Refusal('只能操作自己的数据')
    if (shop.audit_status === approved) throw new Refusal('店铺已通过审核')
    const type = types.find(({ store_type }) => store_type === number(input.store_type))
    if (!type) throw new Refusal('店铺类型不正确')

    const name = freeName(input.name, shop.ID)
    const papers = papersIn(input, address => files.holds(request, address))
    const { store_type, shop_type } = type
    store.shops.update(shop.ID, { name, store_type, shop_type, audit_status: underReview, reason: '' })
    const before = store.shopPapers.all().find(({ shop_id }) => shop_id === shop.ID)
    if (before) store.shopPapers.update(before.ID, papers)
    else store.shopPapers.create({ shop_id: shop.ID, ...papers })
    return {}
  })
}

/** Shops that want to open, with the papers that only the operator sees. */
export const shopDesk = ({ store }: Mall): Desk => ({
  waiting: () =>
    store.shops
      .all()
      .filter(shop => shop.audit_status === underReview)
      .map(({ ID, name, store_type }) => {
        const papers = store.shopPapers.all().find(({ shop_id }) => shop_id === ID)
        const type = types.find(one => one.store_type === store_type)?.title
        return {
          ID,
          title: type ? `${name}（${type}）` : name,
          facts: Object.entries(papers?.texts ?? {}).flatMap(
            ([name, value]) =>
              (name === 'business_term' ? terms.find(term => term.value === value)?.text : value) || [],
          ),
          pictures: Object.values(papers?.pictures ?? {}),
        }
      }),
  decide: (ID, isApproved, reason) =>
    store.shops.update(ID, { audit_status: isApproved ? approved : refused, reason }),
})
