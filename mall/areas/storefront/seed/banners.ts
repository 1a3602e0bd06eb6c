/*
 * Makes one banner for each scene of each seeded shop; a shop without a look gets none.
 */
import { shops } from '../../shop/seed/shops'
import { looks, scenePicture } from '../looks'

/**
 * IDs are given after flattening, so they run on across shops.
 */
export const shopBanners = shops
  .flatMap(({ ID }) => (looks[ID]?.scenes ?? []).map((_, scene) => ({ shop_id: ID, scene })))
  .map(({ shop_id, scene }, index) => ({
    ID: index + 1,
    shop_id,
    status: 1,
    banner_file: scenePicture(shop_id, scene),
    bg_color: looks[shop_id].colours[1],
    open_url: `/pages/shop/shophome/newgoods?shopid=${shop_id}`,
  }))
