import type { FastifyInstance, FastifyRequest } from 'fastify'
import { genders, hasRole, roleNames } from '../../../../src/common/roles'
import { owner, staff } from '../../../../src/common/session'
import { memberFields } from '../../../../src/features/merchant/staff'
import { flag, type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'

/** The staff of a shop, which its owner alone sees, hires and sends away. */
export function staffRoutes(app: FastifyInstance, { store, speaker, people, sessions }: Mall) {
  const { assistants } = store

  function ownShop(request: FastifyRequest) {
    const { userType, shop } = speaker(request)
    if (userType !== owner) throw new Refusal('无权限')
    return shop
  }

  app.get('/shop_assistant/getShop_assistantList', async request => {
    const shop = ownShop(request)
    const { notAllSex, ...input } = inputOf(request)
    return list(
      assistants.all().filter(({ shop_id }) => shop_id === shop),
      input,
      {
        filters: {
          sex: ({ sex = 0 }, wanted) => !flag(notAllSex) || sex === number(wanted),
          role: (member, wanted) => hasRole(member, number(wanted)),
          keyword: ({ nickname, username, real_name, mobile }, word) =>
            [nickname, username, real_name, mobile].some(field => field?.includes(word)),
        },
      },
    )
  })

  /** What an owner may say about a member; the texts follow the same rules as in the form. */
  function memberIn(input: Input) {
    const known = memberFields(false)
    const roles = text(input.role).split(',').map(Number)
    const member = {
      username: text(input.username),
      nickname: text(input.nickname),
      real_name: text(input.real_name),
      mobile: text(input.mobile),
      remark: text(input.remark).slice(0, 255),
      password: text(input.password),
    }
    const names = Object.keys(member) as (keyof typeof member)[]
    const fault = names.map(name => known[name].check?.(member[name])).find(Boolean)
    if (fault) throw new Refusal(fault)
    if (!roles.every(role => role in roleNames)) throw new Refusal('请选择店员权限')
    const sex = number(input.sex) in genders ? number(input.sex) : 0
    return { ...member, sex, role: roles.join() }
  }

  function ownMember(request: FastifyRequest) {
    const shop = ownShop(request)
    const found = assistants.find(text(inputOf(request).ID))
    if (found?.shop_id !== shop) throw new Refusal('店员不存在')
    return found
  }

  app.post('/shop_assistant/createShop_assistant', async request => {
    const shop_id = ownShop(request)
    const { password, ...member } = memberIn(inputOf(request))
    const { ID } = people.register(staff, { ...member, avatar: '', shop_id }, password)
    return { id: ID }
  })

  app.put('/shop_assistant/updateShop_assistant', async request => {
    const found = ownMember(request)
    const { password, username, mobile, ...member } = memberIn({
      ...inputOf(request),
      username: found.username,
    })
    if (mobile !== found.mobile) people.setMobile(staff, found, mobile)
    if (!people.passwordFits(found, password)) {
      people.setPassword(found, password)
      sessions.end(staff, found.ID)
    }
    assistants.update(found.ID, member)
    return {}
  })

  app.delete('/shop_assistant/deleteShop_assistant', async request => {
    const { ID } = ownMember(request)
    assistants.delete(ID)
    sessions.end(staff, ID)
    return {}
  })
}
