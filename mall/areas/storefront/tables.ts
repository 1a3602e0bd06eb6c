import { universalPages } from '../home/seed/home'
import { shops } from '../shop/seed/shops'
import type { TableOf } from '../../store'
import { composedPages, diyParts } from './seed/blocks'
import { decorations } from './seed/decorations'
import { navigationEntries, shopEditions, shopPages } from './seed/editions'
import { looks, scenePicture } from './looks'

/** The pictures that take turns at the head of a shop's home. */
const shopBanners = shops
  .flatMap(({ ID }) => (looks[ID]?.scenes ?? []).map((_, scene) => ({ shop_id: ID, scene })))
  .map(({ shop_id, scene }, index) => ({
    ID: index + 1,
    shop_id,
    status: 1,
    banner_file: scenePicture(shop_id, scene),
    bg_color: looks[shop_id].colours[1],
    /** Without the mall's own address, which is known when it is asked. */
    open_url: `/pages/shop/shophome/newgoods?shopid=${shop_id}`,
  }))

export const storefrontTables = (tableOf: TableOf) => ({
  shopEditions: tableOf(shopEditions),
  navigationEntries: tableOf(navigationEntries),
  universalPages: tableOf([...universalPages, ...shopPages]),
  shopBanners: tableOf(shopBanners),
  decorations: tableOf(decorations),
  diyParts: tableOf(diyParts),
  composedPages: tableOf(composedPages),
})
