import { computed, ref, shallowRef } from 'vue'
import { useAnswer } from '@/common/useAnswer'
import { findShop } from '@/features/shop/shopInfo'
import { findGoods } from '@/features/goods/categoryGoods'
import { knownGoods } from '@/features/goods/knownGoods'
import type { GoodsRecord } from '@/features/goods/records'

/** An item with the shop that sells it, which may be another than its own. What the tapped card knew is there at once. */
export function useGoods(ID: number, sellingShop?: number) {
  const goods = shallowRef<GoodsRecord | undefined>(knownGoods(ID))
  const state = ref<'waiting' | 'ready' | 'lost' | 'failed'>('waiting')
  const shopId = computed(() => sellingShop || goods.value?.ShopID)
  const shop = useAnswer(
    () => findShop({ ID: shopId.value }),
    ({ reshop }) => (reshop?.ID ? reshop : undefined),
  )
  /** Whether the shop has been read, or could not be; until then the page keeps room for it. */
  const isShopSettled = ref(false)

  /** Also renews an item that is shown already; it stays when that fails. */
  async function load() {
    if (state.value === 'failed') state.value = 'waiting'
    const reply = await findGoods(ID)
    if (reply.ok) {
      const found = reply.data.reshop_goods
      goods.value = found ? { ...found, diy_adress: reply.data.diy_adress } : undefined
      state.value = found ? 'ready' : 'lost'
      if (shopId.value) shop.settle().then(() => (isShopSettled.value = true))
      else isShopSettled.value = true
    } else if (state.value === 'waiting') {
      state.value = 'failed'
    }
    return state.value
  }
  return { goods, state, shop, isShopSettled, shopId, load }
}

export type Goods = ReturnType<typeof useGoods>
