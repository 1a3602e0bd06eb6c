import { apiaxios } from '@/common/request'
import { owner, type ShopRecord, signedIn } from '@/common/session'
import type { Parameters } from '@/runtime/address'
import { getDiyList, getLastUpLoad, isInUse } from './decoration'
import { findEdition } from './edition'
import { findShop } from './shopInfo'

type Shop = number | string

export interface ShopHome {
  path: string
  query: Parameters
}

const folder = '/pages/shop/shophome'

/** The homes that a shop can have; links hold their routes. */
export const shopHomes = {
  edition: (id: Shop): ShopHome => ({ path: `${folder}/apphome`, query: { id, shopcss: true } }),
  flagship: (shopid: Shop): ShopHome => ({ path: `${folder}/jingdongs`, query: { shopid, flagship: true } }),
  standard: (shopid: Shop): ShopHome => ({ path: `${folder}/samehome`, query: { shopid } }),
  decorated: (shopid: Shop): ShopHome => ({ path: `${folder}/sphome`, query: { shopid } }),
  /** Finds out which of the two it is. */
  flagshipOrDecorated: (shopid: Shop): ShopHome => ({ path: `${folder}/jingdongs`, query: { shopid } }),
  goods: (shopid: Shop): ShopHome => ({ path: `${folder}/shophome`, query: { shopid, diy: false } }),
}

export const isFlagship = ({ shop_type, store_type }: Pick<ShopRecord, 'shop_type' | 'store_type'>) =>
  Number(shop_type) === 2 && Number(store_type) === 4

/**
 * What decides about a shop's home: the home that it has built before its type, for the user's `own` shop
 * likewise; its type alone; or whether it is decorated, by the `older` rule also freely composed.
 */
export type HomeRule = 'edition' | 'own' | 'type' | 'decoration' | 'older'

async function homeByDecoration(shop: Shop) {
  const reply = await getLastUpLoad(shop)
  if (!reply.ok) return
  if (isInUse(reply.data.redecora)) return shopHomes.flagshipOrDecorated(shop)
  // A refusal says nothing here.
  const parts = await getDiyList(shop, { refused: '' })
  if (parts.ok) return parts.data.List ? shopHomes.flagshipOrDecorated(shop) : shopHomes.goods(shop)
}

/** Whether the shop has decorated its home; a shop whose record can't be read counts as one that has. */
async function isDecorated(shop: Shop) {
  const decoration = await getLastUpLoad(shop, { hideToast: true })
  if (!decoration.ok) return decoration.why === 'refused'
  const { redecora } = decoration.data
  if (redecora?.ID && redecora.is_use) return isInUse(redecora)

  const parts = await getDiyList(shop)
  return parts.ok && Boolean(parts.data.List)
}

async function homeByOlderRule(shop: Shop) {
  const decorated = await isDecorated(shop)
  const composed = await apiaxios<{ list?: unknown[] }>({
    url: '/super_diy/getSuper_diyList',
    data: { shop_id: shop },
  })
  if (!composed.ok) return
  return decorated || composed.data.list?.length ? shopHomes.flagshipOrDecorated(shop) : shopHomes.goods(shop)
}

/** The home at which a shop opens; nothing when there is no such shop, or when that could not be learned. */
export async function findShopHome(shop: Shop, by: HomeRule = 'edition'): Promise<ShopHome | undefined> {
  if (by === 'decoration') return homeByDecoration(shop)
  if (by === 'older') return homeByOlderRule(shop)
  if (by !== 'type') {
    const reply = await findEdition(shop)
    if (!reply.ok) return
    const { reedition } = reply.data
    if (!reedition || reedition.shop_use) return shopHomes.edition(shop)
  }
  const isOwn = by === 'own'
  const reply = await findShop(
    { ID: shop, is_admin: !isOwn || signedIn()?.userType === owner || undefined },
    {},
  )
  if (!reply.ok) return
  const { reshop } = reply.data
  // Owners and staff get into their own shop even when it has no public record yet.
  if (!reshop) return isOwn ? shopHomes.standard(shop) : undefined
  return isFlagship(reshop) ? shopHomes.flagship(shop) : shopHomes.standard(shop)
}

/** The home that a shared link asks for: it says itself whether the shop is decorated. */
export const sharedShopHome = (shop: Shop, diy?: string) =>
  diy === 'true' ? shopHomes.flagshipOrDecorated(shop) : shopHomes.goods(shop)
