import type { FastifyInstance, FastifyRequest } from 'fastify'
import { checkShopAssistantForNewRoleAndOldRoleStatus } from '../../src/common/roles'
import { owner, staff as staffMember } from '../../src/common/session'
import { flag, inputOf, number, text } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import { list } from '../store'

/** The staff of a shop, seen and sent away by its owner alone. */
export function staff(app: FastifyInstance, { store, speaker, sessions }: Mall) {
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
          role: ({ role, role_status }, wanted) =>
            checkShopAssistantForNewRoleAndOldRoleStatus(role, role_status, number(wanted))[0],
          keyword: ({ nickname, username, real_name, mobile }, word) =>
            [nickname, username, real_name, mobile].some(field => field?.includes(word)),
        },
      },
    )
  })

  app.delete('/shop_assistant/deleteShop_assistant', async request => {
    const shop = ownShop(request)
    const found = assistants.find(text(inputOf(request).ID))
    if (found?.shop_id !== shop) throw new Refusal('店员不存在')
    assistants.delete(found.ID)
    sessions.end(staffMember, found.ID)
    return {}
  })
}
