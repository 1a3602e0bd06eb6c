/*
 * Answers questions about shops, their home pages and their stars, and changes nothing. A whole
 * record leaves only through `findShop`, and only for the shop's own people; everybody else, and
 * the shop list, gets what `publicPart` leaves over.
 */
import type { FastifyInstance } from 'fastify'
import type { ShopRecord } from '../../../../src/common/session'
import { flag, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list, type ListRules } from '../../../store'

/** What everybody may know of a shop: who runs it, and why it was refused, is for its own people. */
function publicPart(shop: ShopRecord) {
  // The fields named here are taken out of `known`. A new private field of the record must be
  // added, or everybody will see it.
  const { reason, usernames, mobile, responsible_person_name, responsible_person_email, ...known } = shop
  return known
}

const shopRules: ListRules<ReturnType<typeof publicPart>> = {
  filters: {
    name: (shop, name) => shop.name.includes(name),
    audit_status: (shop, status) => shop.audit_status === number(status),
  },
}

export function shops(app: FastifyInstance, { store, sessions, visitor }: Mall) {
  app.get('/shop/findShop', async request => {
    const reshop = store.shops.find(inputOf(request).ID)
    if (!reshop) throw new Refusal('店铺不存在或已关闭')
    const applicant = store.owners.find(sessions.applicant(request))
    // An applicant is known by the owner's record, other staff by the shop they are signed in to.
    // Where either is missing, undefined matches no id.
    const isOwn = [applicant?.ShopID, visitor(request)?.shop].includes(reshop.ID)
    return { reshop: isOwn ? reshop : publicPart(reshop) }
  })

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
    const shops = store.shops.all().map(publicPart)
    // By default a part of the name is enough: "茶" finds both 山野茶事 and 云栖茶舍.
    if (!flag(notFuzzy)) return list(shops, { name, ...input }, shopRules)
    // Here the whole name must match, so the rows are narrowed first and `name` is not passed on
    // to the list.
    const named = shops.filter(shop => shop.name === text(name))
    return list(named, input, shopRules)
  })
}
