/*
 * Seeds how shops have built their homes, and the entries and pages that go with shop 305. A row
 * starts from `plain` and is overlaid with what stands in `editions`, which in turn rests on
 * `built`. Entries and pages are tied together only by their order in two lists.
 */
import { ownCategories } from '../../goods/seed/ownCategories'
import { shops } from '../../shop/seed/shops'
import { looks, scenePicture } from '../looks'
import { ids } from './offers'

/**
 * The state of a shop that has built nothing. Its type also bounds `built` and `editions`, so a
 * new field has to be added here first.
 */
const plain = {
  shop_use: false,
  app_use: false,
  top_img: '',
  header_position: 0,
  search_color: '',
  sea_code_color: '',
  search_chamfer: 0,
  cate_color: '',
  cate_code_color: '',
  banner_imgs: '',
  banner_url: '',
  banner_chamfer: 0,
  position: '',
  list_type: 0,
  goods_id: '',
  categories_id: '',
  central_navigation_id: '',
}

const topCategories = (shop: number) =>
  ownCategories.filter(({ ShopID, level }) => ShopID === shop && level === 1).map(({ ID }) => ID)

/**
 * The search bar and categories take the shop's strong colour, and the goods are its first nine on
 * offer.
 */
function built(shop: number): Partial<typeof plain> {
  const [, strong] = looks[shop].colours
  // Plain indexes, used for pictures and links alike, so that both lists stay in step: banner 1
  // opens `goods[1]`.
  const scenes = looks[shop].scenes.map((_, scene) => scene)
  const goods = ids(shop, 0, 9)
  return {
    top_img: `/pictures/front/sign-${shop}.svg`,
    search_color: strong,
    sea_code_color: '#ffffff',
    search_chamfer: 20,
    cate_color: strong,
    cate_code_color: '#ffffff',
    banner_imgs: scenes.map(scene => scenePicture(shop, scene)).join(),
    banner_url: scenes.map(scene => `https://mall.example/#/pages/goods/goods?id=${goods[scene]}`).join(),
    banner_chamfer: 12,
    goods_id: goods.join(),
    categories_id: topCategories(shop).join(),
  }
}

/** One shop opens at the home that it has built, another lets the app decide so; 313 has not begun. */
const editions: Record<number, Partial<typeof plain>> = {
  305: { ...built(305), shop_use: true, position: '1,2,4,3', central_navigation_id: '1,2,3,4' },
  308: { ...built(308), app_use: true, position: '4,1,2', list_type: 1, header_position: 1 },
}

/**
 * Shops 1 and 313 get no row. IDs are counted after they are left out, so there is no gap. The
 * order of the spreads matters: `plain` must come before the shop's own edition, or it would blank
 * it.
 */
export const shopEditions = shops
  .filter(({ ID }) => ID !== 313 && ID !== 1)
  .map(({ ID }, index) => ({ ID: index + 1, shop_id: ID, ...plain, ...editions[ID] }))

/**
 * `universal_id` runs from 2 to 5 and meets the IDs of `shopPages`, which are counted the same
 * way; a change of order in one list must be made in the other.
 */
export const navigationEntries = [
  ['茶山故事', 'tea'],
  ['冲泡指南', 'kettle'],
  ['茶友福利', 'cup'],
  ['合伙人', 'teapot'],
].map(([name, icon], index) => ({
  ID: index + 1,
  name,
  icon: `/pictures/icon/${icon}-${index}.svg`,
  /** The first universal page is the mall's own. */
  universal_id: index + 2,
}))

const picture = (address: string) => ({
  type: 1,
  fileType: 1,
  address,
  styles: { width: 750, height: 400 },
})
const video = { type: 2, fileType: 2, address: '/static/video/act.mp4', styles: { width: 16, height: 9 } }

/** Pages that the mall composed for a shop's entries. */
export const shopPages = [
  ['茶山故事', [picture(scenePicture(305, 0)), video, picture(scenePicture(305, 1))]],
  ['冲泡指南', [picture(scenePicture(305, 1)), picture(scenePicture(305, 2))]],
  ['茶友福利', [picture(scenePicture(305, 2))]],
  ['合伙人', [picture(scenePicture(305, 2)), picture(scenePicture(305, 0))]],
].map(([name, blocks], index) => ({ ID: index + 2, name: String(name), component: JSON.stringify(blocks) }))
