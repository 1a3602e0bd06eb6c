import { computed, reactive, ref, shallowRef } from 'vue'
import type { GoodsCard } from '@/features/goods/card'
import { findOffered } from '@/features/goods/categoryGoods'
import { findComposedHome } from '@/features/shop/composedPage'
import {
  type DiyPart,
  getDiyList,
  getLastUpLoad,
  isInUse,
  type ShopDecoration,
} from '@/features/shop/decoration'
import { partGoods, readComposed, readParts } from '@/features/storefront/blocks'
import { patterns } from '@/features/storefront/pattern/patterns'

/** A shop's own look: its pattern, else its parts, else what it composed; a shop without any has `none`. */
export function useOwnLook(shop: number) {
  const state = ref<'waiting' | 'failed' | 'pattern' | 'parts' | 'composed' | 'none'>('waiting')
  const decoration = shallowRef<ShopDecoration>()
  const parts = shallowRef<DiyPart[]>([])
  const partsGoods = shallowRef<GoodsCard[]>()
  const composed = shallowRef<string>()

  async function loadParts() {
    const reply = await getDiyList(shop, { refused: '获取装修失败', failed: '获取装修出错' })
    parts.value = (reply.ok && reply.data.List) || []
    return reply.ok
  }

  async function load() {
    const composition = findComposedHome(shop)
    const reply = await getLastUpLoad(shop, { hideToast: true })
    // After a failed refresh, what is shown stays.
    if (!reply.ok && state.value === 'pattern') return
    const found = reply.ok ? reply.data.redecora : undefined
    if (isInUse(found) && patterns[found!.form_work_ID ?? 0]) {
      decoration.value = found
      state.value = 'pattern'
      return
    }
    const isKnown = await loadParts()
    if (parts.value.length) {
      state.value = 'parts'
      partsGoods.value = (await findOffered(partGoods(parts.value))) ?? partsGoods.value ?? []
      return
    }
    composed.value = await composition
    if (readComposed(composed.value).length) state.value = 'composed'
    else if (reply.ok && isKnown && composed.value !== undefined) state.value = 'none'
    else if (state.value === 'waiting') state.value = 'failed'
  }

  return reactive({
    state,
    decoration: computed(() => (state.value === 'pattern' ? decoration.value : undefined)),
    blocks: computed(() =>
      state.value === 'parts'
        ? readParts(parts.value, partsGoods.value)
        : // Without the shop's card: the page's header shows the same.
          readComposed(composed.value).filter(({ kind }) => kind !== 'card'),
    ),
    load,
  })
}
