import type { FastifyInstance, FastifyRequest } from 'fastify'
import { isDeepStrictEqual } from 'node:util'
import { role } from '../../../../src/common/roles'
import { buyer } from '../../../../src/common/session'
import { approved } from '../../../../src/features/goods/records'
import type { Desk } from '../../../area'
import { allFields, flag, inputOf, number, type Shape, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { services } from '../../goods/lists'
import { writeNote } from '../../goods/notes'
import type { MallGoods } from '../../goods/tables'

type Described = Pick<
  MallGoods,
  | 'name'
  | 'cateGoryID'
  | 'GoodsBannerImgs'
  | 'goodsDesc'
  | 'goodsDetailsImgs'
  | 'marketPrice'
  | 'service'
  | 'freight'
>

/** What a shop says about an item before the operator has seen it. */
const described: Shape<Described> = {
  name: text,
  cateGoryID: number,
  GoodsBannerImgs: text,
  goodsDesc: text,
  goodsDetailsImgs: text,
  marketPrice: number,
  service: text,
  freight: number,
}

const skuShape = {
  skuName: text,
  skuDescribe: text,
  skuThumb: text,
  price: number,
  Stock: number,
  marketPrice: number,
  goods_number: text,
  sku_number: text,
}

const isAmount = (value: number) => Number.isSafeInteger(value) && value >= 0

/** Goods as their shop makes them, and puts them on sale once the operator has approved them. */
export function ownGoods(app: FastifyInstance, mall: Mall) {
  const { store, speaker } = mall

  /** Those who look after the shop's goods. */
  function manager(request: FastifyRequest) {
    const asking = speaker(request)
    if (asking.userType === buyer || !asking.may(role.shop)) throw new Refusal('权限不足')
    return asking
  }
  function ownItem(request: FastifyRequest, id: unknown) {
    const { shop } = manager(request)
    const item = store.goods.find(id)
    if (item?.ShopID !== shop) throw new Refusal('商品不存在')
    return item
  }

  /** The levels of the mall's own categories down to this one, by which lists find the item. */
  function placeIn(category: number) {
    const path: number[] = []
    for (let at = store.categories.find(category); at; at = store.categories.find(at.parentId)) {
      if (at.ShopID) break
      path.unshift(at.ID)
    }
    const [first_id = 0, second_id = 0, third_id = 0] = path
    if (!first_id) throw new Refusal('请选择商品分类')
    return {
      first_id,
      second_id,
      third_id,
      cate_gory_name: store.categories.find(category)!.name,
      is_serve: Number(first_id === services),
    }
  }

  function check({ name, marketPrice = 0, freight = 0 }: Partial<Described>) {
    if (name === '') throw new Refusal('未填写商品名称')
    if (!isAmount(marketPrice) || !isAmount(freight)) throw new Refusal('金额不正确')
  }

  app.post('/shop_goods/createShop_goods', async request => {
    const { shop } = manager(request)
    const input = inputOf(request)
    const item = allFields(input, described)
    check(item)
    const { ID } = store.goods.create({
      ...item,
      ...placeIn(item.cateGoryID!),
      ShopID: shop,
      ShopName: store.shops.find(shop)?.name,
      supplierID: 0,
      status: 0,
      isOnSale: false,
      remainCount: 0,
      totalSellCount: 0,
      monthSellCount: 0,
      commentCount: 0,
      latest_time: 24,
      brand: '',
      city_name: '',
      IsOper: false,
    })
    writeNote(mall, ID, { sellerNote: text(input.SellerNote) })
    return ID
  })

  /** Checks the category path only: the item itself already names its category. */
  app.post('/categories/createCategories', async request => {
    const input = inputOf(request)
    const item = ownItem(request, input.goods_id)
    const levels = [input.first_id, input.second_id, input.third_id, input.forth_id].map(number)
    const chosen = levels.findLast(Boolean) ?? 0
    if (item.cateGoryID !== chosen) throw new Refusal('分类与商品不符')
    Object.assign(item, placeIn(chosen))
    return {}
  })

  /** An item is whole with its specification: that one's price is what buyers see. */
  app.post('/Sk/createSku', async request => {
    const input = inputOf(request)
    const item = ownItem(request, input.goodsID)
    const { skuThumb, marketPrice, ...given } = allFields(input, skuShape)
    // A name has room for two dimensions with a comma between them; this is the only one.
    const alone = (name: string) => `${name.replaceAll(',', '，')},`
    const sku = { ...given, skuName: alone(given.skuName), skuDescribe: alone(given.skuDescribe) }
    if (!given.skuName) throw new Refusal('未填写规格名称')
    if (![sku.price, marketPrice, sku.Stock].every(isAmount)) throw new Refusal('价格或库存不正确')
    if (item.status === approved) throw new Refusal('商品已通过审核，不能修改')
    item.remainCount = sku.Stock
    item.marketPrice = sku.price
    item.virtually_price = marketPrice > sku.price ? marketPrice : 0
    const whole = {
      ...sku,
      goodsID: item.ID,
      ShopID: item.ShopID,
      purchase_price: sku.price,
      sku_thumb: skuThumb,
    }
    // Sent again because its answer was lost, or to correct it.
    const known = store.skus.all().find(({ goodsID }) => goodsID === item.ID)
    return known ? store.skus.update(known.ID, whole) : store.skus.create(whole)
  })

  /**
   * Takes the whole item. Its shop puts it on and off sale, and describes it until it is approved; its supplier only
   * takes it off sale. Approval, stock, sales figures and whose it is stay as they are, whatever is sent.
   */
  app.put('/shop_goods/updateShop_goods', async request => {
    const input = inputOf(request)
    const asking = speaker(request)
    const known = store.goods.find(input.ID)
    const supplies = asking.userType === buyer && known?.supplierID === asking.id
    const item = supplies ? known : ownItem(request, input.ID)
    const sent = allFields(input, described)
    check(sent)

    const isOnSale = flag(input.isOnSale)
    if (isOnSale && supplies) throw new Refusal('请联系店铺上架商品')
    if (isOnSale && item.status !== approved) throw new Refusal('商品未通过审核，不能上架')

    if (item.status === approved) {
      const isChanged = !isDeepStrictEqual(sent, allFields({ ...item }, described))
      if (isChanged) throw new Refusal('商品已通过审核，不能修改')
    } else if (!supplies) {
      Object.assign(item, sent, sent.cateGoryID !== item.cateGoryID && placeIn(sent.cateGoryID!))
      if ('SellerNote' in input) writeNote(mall, item.ID, { sellerNote: text(input.SellerNote) })
    }
    return Object.assign(item, { isOnSale }, isOnSale && { addDate: text(input.addDate) })
  })
}

const [waiting, refused] = [0, 3]

/** An item that can be bought waits for the operator; one that has no specification yet is still being made. */
export const goodsDesk = (mall: Mall): Desk => ({
  waiting: () =>
    mall.store.goods
      .all()
      .filter(
        ({ ID, status }) => status === waiting && mall.store.skus.all().some(({ goodsID }) => goodsID === ID),
      )
      .map(({ ID, name, ShopName, GoodsBannerImgs, goodsDetailsImgs }) => ({
        ID,
        title: `${ShopName}：${name}`,
        pictures: [GoodsBannerImgs, goodsDetailsImgs].join().split(',').filter(Boolean),
      })),
  decide(ID, isApproved, reason) {
    mall.store.goods.update(ID, { status: isApproved ? approved : refused })
    writeNote(mall, ID, { reason: isApproved ? '' : reason })
  },
})
