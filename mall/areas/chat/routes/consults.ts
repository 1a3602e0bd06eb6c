/*
 * Serves the record of the item about which a customer last consulted a shop: one route lists, one
 * adds, one updates. All three take the caller's identity from customer, and the two that write
 * check the item through itemOf first. Adding looks for a row of the same shop and customer, so a
 * repeat overwrites that row instead of making a second one.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { role } from '../../../../src/common/roles'
import { staff } from '../../../../src/common/session'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'

/** Messaging service: which item of a shop a customer has looked at last. */
export function consults(app: FastifyInstance, { store, speaker }: Mall) {
  /** Staff ask other shops in their shop's name. */
  function customer(request: FastifyRequest) {
    const { userType, wsUserId, shop } = speaker(request)
    // Two staff members of shop 301 both become user 301 of type 2, so they share their records.
    return userType === staff ? { user_id: shop, user_type: 2 } : { user_id: wsUserId, user_type: userType }
  }

  function itemOf(request: FastifyRequest, shop: number) {
    const item = store.goods.find(inputOf(request).productId)
    // An unknown product gives undefined here and is refused like one of another shop.
    if (item?.ShopID !== shop) throw new Refusal('该商品不属于该店铺')
    return item.ID
  }

  const consultsOf = (shop: number, { user_id, user_type }: ReturnType<typeof customer>) =>
    store.consults
      .all()
      .filter(one => one.shop_id === shop && one.user_id === user_id && one.user_type === user_type)

  app.get('/user/getLatelyConsultRecordList', async request => {
    const input = inputOf(request)
    const { shop, may } = speaker(request)
    const shopId = number(input.shopId)
    const isShop = shop === shopId && may(role.service)
    const asked = { user_id: number(input.userId), user_type: number(input.userType) }
    // Without the service role in this very shop, the userId and userType of the input are
    // ignored. The filter has made a new array, so sorting it leaves the table's order alone.
    const rows = consultsOf(shopId, isShop ? asked : customer(request))
    return list(
      rows.sort((a, b) => b.lately_time - a.lately_time),
      {},
    )
  })

  app.post('/user/addLatelyConsultRecord', async request => {
    const { shopId, latelyTime } = inputOf(request)
    const shop_id = number(shopId)
    const asking = customer(request)
    const record = { product_id: itemOf(request, shop_id), lately_time: number(latelyTime) }
    const [known] = consultsOf(shop_id, asking)
    return known
      ? store.consults.update(known.ID, record)
      : store.consults.create({ shop_id, ...asking, ...record })
  })

  app.put('/user/updateLatelyConsultRecord', async request => {
    const { id, latelyTime } = inputOf(request)
    const known = store.consults.find(id)
    const { user_id, user_type } = customer(request)
    if (known?.user_id !== user_id || known.user_type !== user_type) throw new Refusal('记录不存在')
    // The shop comes from the record, so an update cannot carry it over to another shop's item.
    store.consults.update(known.ID, {
      product_id: itemOf(request, known.shop_id),
      lately_time: number(latelyTime),
    })
    return 1
  })
}
