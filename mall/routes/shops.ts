import type { FastifyInstance } from 'fastify'
import type { ShopRecord } from '../../src/common/session'
import { flag, inputOf, number, text } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import { list, type ListRules } from '../store'

const shopRules: ListRules<Omit<ShopRecord, 'reason'>> = {
  filters: {
    name: (shop, name) => shop.name.includes(name),
    audit_status: (shop, status) => shop.audit_status === number(status),
  },
}

export function shops(app: FastifyInstance, { store, sessions, visitor }: Mall) {
  app.get('/shop/findShop', async request => {
    const reshop = store.shops.find(inputOf(request).ID)
    if (!reshop) throw new Refusal('店铺不存在')
    const applicant = store.owners.find(sessions.applicant(request))
    if ([applicant?.ShopID, visitor(request)?.shop].includes(reshop.ID)) return { reshop }
    // Why the operator refused a shop is between the two.
    const { reason, ...known } = reshop
    return { reshop: known }
  })

  const known = () => store.shops.all().map(({ reason, ...shop }) => shop)

  /** How the shop has built its home; nothing for a shop that has not begun. */
  app.get('/home_pagex/findHomePageX', async request => {
    const shop = number(inputOf(request).shop_id)
    if (!store.shops.find(shop)) throw new Refusal('店铺不存在')
    return { reedition: store.shopEditions.all().find(({ shop_id }) => shop_id === shop) }
  })

  app.get('/shop_star/findShopStar', async request => {
    const shop = number(inputOf(request).shop_id)
    return { reshop: store.shopStars.all().find(({ shop_id }) => shop_id === shop) }
  })

  app.get('/shop/getShopList', async request => {
    const { notFuzzy, name, ...input } = inputOf(request)
    if (!flag(notFuzzy)) return list(known(), { name, ...input }, shopRules)
    return list(
      known().filter(shop => shop.name === text(name)),
      input,
      shopRules,
    )
  })
}
