/*
 * Builds cart lines from the mall's store and plants them in the browser's stored record, so that
 * a test starts with a filled cart without shopping for it.
 */
import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import type { CartItem } from '../src/features/cart/cart'
import { openOnTop } from './phone'

/** A line as it comes to lie in the cart. */
export function lineOf({ store }: Mall, sku: number, more: Partial<CartItem> = {}): CartItem {
  // The SKU must exist in the store, or this destructuring throws.
  const { goodsID, skuName, price, purchase_price, sku_thumb } = store.skus.find(sku)!
  const item = store.goods.find(goodsID)!
  return {
    id: sku,
    goodsid: item.ID,
    shopID: item.ShopID,
    name: item.name,
    spec: skuName.replace(/,$/, ''),
    sku_name: skuName,
    img: sku_thumb!,
    price,
    number: 1,
    freight: item.freight ?? 0,
    service: item.service!,
    sku_purchase_price: purchase_price,
    selected: false,
    ...more,
  }
}

/** Opens the cart with these lines in it. */
export async function openCart(page: Page, cartlist: CartItem[]) {
  await page.goto('/')
  // localStorage belongs to the site, so one of its pages has to be open first. Other fields of
  // the record are kept.
  await page.evaluate(lines => {
    const record = JSON.parse(localStorage.getItem('orbmart')!)
    localStorage.setItem('orbmart', JSON.stringify({ ...record, cartlist: lines }))
  }, cartlist)
  await openOnTop(page, '/pages/goods/cart/cart')
}
