import type { FastifyInstance } from 'fastify'
import { inputOf, number } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import { type ListRules, list } from '../store'
import type { ShopRecord } from '../../src/common/session'

const shopRules: ListRules<ShopRecord> = {
  filters: {
    name: (shop, name) => shop.name.includes(name),
    audit_status: (shop, status) => shop.audit_status === number(status),
  },
}

export function shops(app: FastifyInstance, { store }: Mall) {
  app.get('/shop/findShop', async request => {
    const reshop = store.shops.find(inputOf(request).ID)
    if (!reshop) throw new Refusal('店铺不存在')
    return { reshop }
  })

  app.get('/shop/getShopList', async request => list(store.shops.all(), inputOf(request), shopRules))
}
