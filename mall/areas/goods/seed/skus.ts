/*
 * Derives the specifications of goods from their shop, ID, price, stock and pictures.
 * `dimensionsOf` picks one or two dimensions and `specify` combines their values into rows. It
 * runs once, when the module loads.
 */
import type { SkuRecord } from '../../../../src/features/goods/records'
import type { MallGoods } from '../tables'
import { coloursOf, shadeIn } from './colours'
import { goods } from './goods'

/** A dimension in which goods differ; each further value costs `more` yuan. */
interface Dimension {
  name: string
  values: string[]
  more?: number
}

/** What can be chosen beside the colour, by shop: shops sell goods of one kind. */
const besideColour: Record<number, Dimension> = {
  306: { name: '版本', values: ['标准版', '收纳包套装'], more: 30 },
  308: { name: '尺码', values: ['M', 'L', 'XL'] },
  312: { name: '套餐', values: ['单件', '加收纳袋'], more: 15 },
}
const packing = [{ name: '包装', values: ['简装', '礼盒装'], more: 10 }]
const visit = [{ name: '上门时间', values: ['工作日', '周末'], more: 20 }]

function dimensionsOf({ is_serve, ShopID, ID }: MallGoods): Dimension[] {
  if (is_serve) return visit
  const colours = coloursOf(ShopID!, ID)
  return colours.length ? [{ name: '颜色', values: colours }, besideColour[ShopID!]] : packing
}

/** Every fifth specification is sold out; the others share the stock of their goods. */
function specify(item: MallGoods): SkuRecord[] {
  const [first, second] = dimensionsOf(item)
  // Surcharges add up by position: in shop 306 the second colour with the second version costs 0 +
  // 30 yuan more. A single dimension keeps its trailing comma, as `skuDescribe` does, so both
  // split into two parts.
  const choices = first.values.flatMap((value, step) =>
    (second?.values ?? ['']).map((other, otherStep) => ({
      skuName: second ? `${value},${other}` : `${value},`,
      more: (first.more ?? 0) * step + (second?.more ?? 0) * otherStep,
    })),
  )
  const pictures = item.GoodsBannerImgs!.split(',')
  // `toGoods` drew the first picture in the item's first colour, so swapping the shade is enough:
  // `-0-8fabc6.svg` becomes `-0-dcc9a8.svg`.
  const pictureOf = (choice: string, index: number) => {
    const shade = shadeIn(choice)
    return shade ? pictures[0].replace(/-\w{6}(?=\.svg$)/, shade) : pictures[index % 3]
  }
  // The first choice is always left, so the division below never meets 0. For ID 1002, index 3 is
  // sold out, as 1005 divides by 5.
  const isLeft = choices.map((_choice, index) => index === 0 || (item.ID + index) % 5 !== 0)
  const share = Math.floor(item.remainCount! / isLeft.filter(Boolean).length)
  // Goes to the first choice so that the stocks add up to `remainCount`: 50 over three is 18, 16,
  // 16.
  const rest = item.remainCount! - share * isLeft.filter(Boolean).length
  // Six choices at most, two colours by three sizes, so `ID * 10 + index` cannot run into the next
  // item's IDs.
  return choices.map(({ skuName, more }, index) => ({
    ID: item.ID * 10 + index,
    goodsID: item.ID,
    ShopID: item.ShopID,
    skuName,
    skuDescribe: `${first.name},${second?.name ?? ''}`,
    price: item.marketPrice + more * 100,
    purchase_price: Math.round((item.marketPrice + more * 100) * 0.6),
    Stock: isLeft[index] ? share + (index === 0 ? rest : 0) : 0,
    sku_thumb: pictureOf(skuName, index),
  }))
}

export const skus = goods.flatMap(specify)
