import type { MallCategory, MallGoods } from '../tables'
import { goods, categories as platform } from './goods'

/** A category that a shop made for its own goods. */
export interface OwnCategory extends MallCategory {
  ShopID: number
  level: number
  /** The mall's categories that it covers, and of these only goods with this word, if there is one. */
  covers: number[]
  word?: string
}

/** Shops that sort their goods into departments; the others begin with what they sell. */
const departments: Record<number, Record<string, string>> = {
  301: {
    时令水果: '苹果/梨果 柑橘橙柚 莓果葡萄 热带水果',
    厨房鲜食: '新鲜蔬菜 海鲜水产 肉禽蛋品',
  },
  304: {
    解馋零食:
      '坚果炒货 饼干糕点 糖果巧克力 蜜饯果干 肉干肉脯 豆干素食 薯片膨化 方便速食 米面粮油 调味酱料 南北干货 腊味熟食 海味即食 冲饮谷物 冰淇淋 地方特产',
    牛奶乳品: '牛奶乳品',
  },
  306: {
    手机电脑: '智能手机 电脑平板',
    影音穿戴: '耳机音箱 智能手表 相机影像',
    数码配件: '数码配件',
  },
}

/** Sold in so many sizes that they have a category each. */
const bySize = ['赣南脐橙', '春见耙耙柑']

export const ownCategories: OwnCategory[] = []

const iconOf = ({ GoodsBannerImgs }: MallGoods) => GoodsBannerImgs!.split(',')[0].replace('/goods/', '/icon/')

function add(above: OwnCategory | undefined, name: string, held: MallGoods[], word?: string) {
  const category: OwnCategory = {
    ID: 5001 + ownCategories.length,
    ShopID: held[0].ShopID,
    name,
    parentId: above?.ID ?? 0,
    level: (above?.level ?? 0) + 1,
    sort: ownCategories.length + 1,
    isIndexShow: true,
    icon: iconOf(held[0]),
    covers: [...new Set(held.map(({ second_id }) => second_id))],
    word,
  }
  ownCategories.push(category)
  return category
}

const familyOf = ({ name }: MallGoods) => name.split(' ')[0]

/** Makes a category for each name, unless there is only one. */
function split(above: OwnCategory, held: MallGoods[], nameOf: (goods: MallGoods) => string) {
  const names = [...new Set(held.map(nameOf))]
  if (names.length < 2) return
  for (const name of names) {
    const inside = held.filter(goods => nameOf(goods) === name)
    const word = nameOf === familyOf ? name : inside[0].name
    const category = add(above, name, inside, word)
    if (bySize.includes(name)) split(category, inside, goods => goods.name.split(' ')[1])
  }
}

for (const shop of new Set(goods.map(({ ShopID }) => ShopID))) {
  const own = goods.filter(({ ShopID }) => ShopID === shop)
  const kinds = platform.filter(({ ID }) => own.some(({ second_id }) => second_id === ID))
  const inKind = (ID: number) => own.filter(({ second_id }) => second_id === ID)
  const tops: [string | undefined, string[]][] = departments[shop]
    ? Object.entries(departments[shop]).map(([name, held]) => [name, held.split(' ')])
    : [[undefined, kinds.map(({ name }) => name)]]

  for (const [department, names] of tops) {
    const held = kinds.filter(({ name }) => names.includes(name))
    const above =
      department === undefined
        ? undefined
        : add(
            undefined,
            department,
            held.flatMap(({ ID }) => inKind(ID)),
          )
    for (const { ID, name } of held) {
      const kind = above && held.length === 1 ? above : add(above, name, inKind(ID))
      split(kind, inKind(ID), familyOf)
    }
  }
}
