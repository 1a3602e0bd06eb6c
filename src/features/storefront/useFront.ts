import { computed, reactive, ref, shallowRef, watch, watchEffect } from 'vue'
import { apiaxios } from '@/common/request'
import type { ShopRecord } from '@/common/session'
import { services } from '@/features/goods/categoryHosts'
import { bindToShop, independentShop } from '@/features/shop/independence'
import { findShop } from '@/features/shop/shopInfo'
import { onPullDownRefresh, onShow, usePage } from '@/runtime/page'
import { type Front, readFront } from './front'

/** The shop of a storefront's page, with what the address tells of it. */
export function useFront(known: Partial<Front> = {}) {
  const page = usePage()
  const front = ref({ ...readFront(page.query), ...known })
  const shop = shallowRef<ShopRecord>()
  /** The page's title, where it is not the shop's name. */
  const title = ref<string>()
  /** Why it is missing, as the server says. */
  const refusal = ref('')
  const state = ref<'waiting' | 'found' | 'missing' | 'failed'>('waiting')

  async function load() {
    const reply = await findShop({ ID: front.value.shopid })
    const found = reply.ok ? reply.data.reshop : undefined
    if (found?.ID) {
      shop.value = found
      state.value = 'found'
    } else if (!shop.value) {
      state.value = reply.ok || reply.why === 'refused' ? 'missing' : 'failed'
      refusal.value = reply.ok ? '' : reply.msg
    }
  }
  onShow(load)
  onPullDownRefresh(load)
  watchEffect(() => {
    const name = title.value || shop.value?.name
    if (name) page.title = name
  })

  return reactive({ front, shop, title, state, refusal, load, id: computed(() => front.value.shopid) })
}

export type ShopFront = ReturnType<typeof useFront>

/** A home finds out by itself whether its shop offers services; until then it believes its address. */
export function useServicesTest({ front }: ShopFront) {
  async function gethaveservices() {
    const reply = await apiaxios<{ list?: unknown[] }>({
      url: '/shop_goods/getShopCategoriesGoods',
      data: { ShopID: front.shopid, first_id: services.first.ID, page: 1, pageSize: 10 },
      hideToast: true,
    })
    if (reply.ok) front.haveservices = Boolean(reply.data.list?.length)
  }
  onShow(gethaveservices)
  onPullDownRefresh(gethaveservices)
}

/** A home can bind the app to its shop, by its address or anew; only to one that there is. Answers whether it does. */
export function useIndependence(shopFront: ShopFront) {
  const isIndependent = Boolean(independentShop() || usePage().query.independence)
  watch(
    () => shopFront.shop?.ID,
    shop => isIndependent && shop && bindToShop(shop),
  )
  return isIndependent
}
