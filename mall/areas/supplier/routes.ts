/*
 * Carries supplying from a shop's opening to the figures of its trade. An owner asks to open the
 * shop, the desk decides, and buyers may then apply to each open shop, whose owner accepts or
 * refuses them. Two states are kept apart: the shop's own in `supplierShops` (3 waiting, 1 open, 2
 * refused, 0 closed to others) and each buyer's in `supplyApplications`. Goods and order figures
 * are shown only to the supplier concerned and to the shop's owner.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer, owner, type ShopRecord } from '../../../src/common/session'
import { isOnOffer } from '../../../src/features/goods/records'
import { supplyStates } from '../../../src/features/supplier/states'
import type { AreaRoutes, Desk } from '../../area'
import { type Input, inputOf, number, text } from '../../input'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import { sideOf } from '../../speaker'
import { list } from '../../store'
import { countOrders } from '../order/lists'
import type { Order } from '../order/tables'
import type { SupplyApplication } from './tables'

const { asked, accepted, refused } = supplyStates

/** Buyers who want to supply a shop, and what its owner says to that. */
function applications(app: FastifyInstance, { store, speaker }: Mall) {
  const all = store.supplyApplications

  /** With what the lists tell of either side. */
  function shown(application: SupplyApplication) {
    const shop = store.shops.find(application.ShopID)
    const user = store.buyers.find(application.user_id)
    return {
      ...application,
      name: shop?.name,
      head_img: shop?.head_img,
      nickname: user?.nickname,
      avatar: user?.avatar,
    }
  }
  /** Its buyer's side of an application, or that of the shop's owner; others have none. */
  function sideIn(request: FastifyRequest, { user_id, ShopID }: SupplyApplication) {
    const asking = speaker(request)
    const side = sideOf(asking, { buyer: user_id, shop: ShopID })
    // Others who speak for the shop without being its owner are treated as strangers.
    return side === 'shop' && asking.userType !== owner ? undefined : side
  }
  function own(request: FastifyRequest, id: unknown) {
    const found = all.find(id)
    const side = found && sideIn(request, found)
    // An application that doesn't exist and one that belongs to others get the same answer, so the
    // reply doesn't tell which it was.
    if (!side) throw new Refusal('申请不存在')
    return { found, side }
  }

  app.get('/apply_store/getApplyStoreList', async request => {
    const input = inputOf(request)
    const seen = all.all().filter(application => sideIn(request, application))
    // `seen` is a new array from `filter`, so reversing it leaves the store's order alone.
    return list(seen.reverse().map(shown), input, {
      filters: { status: ({ status }, wanted) => status === wanted },
    })
  })
  app.get('/apply_store/findApplyStore', async request => ({
    renot: shown(own(request, inputOf(request).ID).found),
  }))

  /** Shops that others may supply. */
  const open = () =>
    store.supplierShops
      .all()
      .filter(({ status }) => status === 1)
      .flatMap(({ shop_id }) => store.shops.find(shop_id) ?? [])
  function applicant(request: FastifyRequest) {
    const { userType, id, user } = speaker(request)
    if (userType !== buyer) throw new Refusal('当前用户不是买家')
    return { id, user }
  }
  // There is one application for each buyer and shop, and `createApplyStore` keeps it so by
  // looking here first.
  const ofBuyer = (user: number, shop: unknown) =>
    all.all().find(({ user_id, ShopID }) => user_id === user && ShopID === number(shop))
  const brief = ({ ID, name, head_img }: ShopRecord) => ({ ID, name, head_img })

  app.get('/apply_store/getUserNoApplyList', async request => {
    const { id } = applicant(request)
    // A refused application still counts as one, so its shop doesn't come back into this list.
    const left = open().filter(({ ID }) => !ofBuyer(id, ID))
    return list(left.map(brief), inputOf(request))
  })
  app.get('/apply_store/getUserApply', async request => {
    const { id } = applicant(request)
    const input = inputOf(request)
    const rows = open()
      .filter(({ name }) => name.includes(text(input.ShopName)))
      .map(shop => {
        const { ID, status = '' } = ofBuyer(id, shop.ID) ?? {}
        // `ID` comes after `brief` on purpose: it replaces the shop's ID with the application's,
        // and the shop's moves to `ShopID`. A shop that the buyer hasn't applied to has no `ID`
        // and a blank status.
        return { ...brief(shop), ID, ShopID: shop.ID, status }
      })
    return list(rows, input)
  })

  app.post('/apply_store/createApplyStore', async request => {
    const { id, user } = applicant(request)
    const ShopID = number(inputOf(request).ShopID)
    if (!user.mobile) throw new Refusal('请完成手机号绑定验证后再次申请')
    if (!open().some(({ ID }) => ID === ShopID)) throw new Refusal('该店铺未开放供应商申请')
    // Asked again because the answer was lost.
    const known = ofBuyer(id, ShopID)
    // Accepted and refused applications both stop here; a refused buyer asks again through
    // `updateApplyStore`, which reuses the same row.
    if (known && known.status !== asked) throw new Refusal('已经提交过申请')
    return known ?? all.create({ user_id: id, ShopID, status: asked, reason: '' })
  })

  /** A refused buyer may ask again, and the owner answers those who ask; nothing else changes an application. */
  app.put('/apply_store/updateApplyStore', async request => {
    const input: Input = inputOf(request)
    const { found, side } = own(request, input.ID)
    const status = text(input.status)
    // The status that each side may start from, and those it may set: a buyer goes from refused to
    // asked, an owner from asked to accepted or refused.
    const [from, to]: [string, string[]] =
      side === 'buyer' ? [refused, [asked]] : [asked, [accepted, refused]]
    // Checked before the rules, so that a repeated request succeeds and changes nothing, not even
    // the reason.
    if (found.status === status) return found
    if (found.status !== from || !to.includes(status)) throw new Refusal('当前申请状态不能进行该操作')
    // `Object.assign` skips a source that is `false`, so the reason is written only with a
    // refusal. When the buyer asks again, the old reason stays.
    return Object.assign(found, { status }, status === refused && { reason: text(input.reason) })
  })
}

/** What somebody supplies to a shop, and how it sells there: for the two of them. */
function supplied(app: FastifyInstance, { store, speaker }: Mall) {
  // Takes the supplier under either spelling. A supplier of 0 or NaN is turned away before the
  // sides are compared.
  function pair(request: FastifyRequest) {
    const input = inputOf(request)
    const [supplier, shop] = [number(input.supplierID ?? input.supplier_id), number(input.ShopID)]
    const asking = speaker(request)
    const side = supplier && sideOf(asking, { supplier, shop })
    if (!side || (side === 'shop' && asking.userType !== owner)) throw new Refusal('权限不足')
    return { supplier, shop }
  }

  app.get('/shop_goods/getTop3GoodsIDsByShopAndSupplier', async request => {
    const { supplier, shop } = pair(request)
    const own = store.goods
      .all()
      .filter(goods => goods.supplierID === supplier && goods.ShopID === shop && isOnOffer(goods))
      .sort((a, b) => b.totalSellCount! - a.totalSellCount!)
    // Best sellers first; fewer than three come back when the pair has no more on offer.
    return { list: own.slice(0, 3) }
  })

  // Uses the purchase price as it is now, not as it was when the order was made, so a later change
  // also moves the sum of old orders. A price of 12 and a total of 3 give 36; a SKU that is gone
  // counts as 0.
  const costOf = ({ SkuID, total }: Order) => (store.skus.find(SkuID)?.purchase_price ?? 0) * total

  app.get('/order/getSupplierOrderCount', async request => {
    const { supplier, shop } = pair(request)
    const own = store.orders.all().filter(order => order.supplier_id === supplier && order.ShopID === shop)
    const { WaitPay, WaitSent, WaitGet, ReturnGoods } = countOrders(own, {})
    // What can't be sent back any more, at the price that the shop pays.
    const settled = own.filter(({ is_money }) => is_money === 1)
    return {
      list: {
        WaitPayCount: WaitPay,
        WaitGoCount: WaitSent,
        WaitReceiveCount: WaitGet,
        AfterCount: ReturnGoods,
        SumMoney: settled.reduce((sum, order) => sum + costOf(order), 0),
      },
    }
  })
}

/** An owner asks that others may supply the shop. */
function supplierShops(app: FastifyInstance, { store, sessions, speaker }: Mall) {
  // A shop has at most one row here, because the create route updates a row that it finds.
  const applicationOf = (shop: number) => store.supplierShops.all().find(({ shop_id }) => shop_id === shop)

  function ownShop(request: FastifyRequest) {
    const { userType, shop } = speaker(request)
    // The shop must be named in the request and be the speaker's own, even for reading.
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
    // An applicant's session comes first; only when it leads to no shop must the speaker be an
    // owner who names the shop.
    const shop_id = applicant?.ShopID ?? ownShop(request)
    const before = applicationOf(shop_id)
    // Once approved, neither a new application nor a 0 can change the row from here.
    if (before?.status === 1) throw new Refusal('已经通过申请')
    // Anything but 3 is stored as 0, so nobody can set 1 and approve the shop for themselves.
    const status = number(inputOf(request).status) === 3 ? 3 : 0
    // A refused shop applies again in the same row: 2 becomes 3 and it is back among those
    // waiting.
    if (before) return store.supplierShops.update(before.ID, { status })
    return store.supplierShops.create({ shop_id, status })
  })
}

/** Shops that want to be supplied. */
const supplierShopDesk = ({ store }: Mall): Desk => ({
  waiting: () =>
    store.supplierShops
      .all()
      .filter(({ status }) => status === 3)
      .map(({ ID, shop_id }) => ({ ID, title: `${store.shops.find(shop_id)?.name}：申请成为供应商店铺` })),
  // 1 lets `open` list the shop for buyers; 2 keeps it out.
  decide: (ID, isApproved) => store.supplierShops.update(ID, { status: isApproved ? 1 : 2 }),
})

export const supplierRoutes: AreaRoutes = {
  api: [applications, supplied, supplierShops],
  desks: mall => ({ supplierShop: supplierShopDesk(mall) }),
}
