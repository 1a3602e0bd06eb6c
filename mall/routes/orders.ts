import type { FastifyInstance } from 'fastify'
import { buyer } from '../../src/common/session'
import { inputOf } from '../input'
import type { Mall } from '../mall'
import { placeOrder } from '../orders/place'
import { Refusal } from '../replies'
import { sideOf } from '../speaker'

/** Orders, from the choice to the end. */
export function orders(app: FastifyInstance, mall: Mall) {
  const { store, speaker } = mall

  app.post('/order/createOrder', async request => {
    const asking = speaker(request)
    if (asking.userType !== buyer) throw new Refusal('当前用户不是买家')
    const order = placeOrder(mall, asking, inputOf(request))
    // By this name the cart finds the line that has been ordered.
    return { ...order, goods_id: order.SkuID }
  })

  app.get('/order/findOrder', async request => {
    const order = store.orders.find(inputOf(request).ID)
    const sides = order && { buyer: order.userID, shop: order.ShopID, supplier: order.supplier_id }
    if (!sides || !sideOf(speaker(request), sides)) throw new Refusal('订单不存在')
    return { reorder: order }
  })
}
