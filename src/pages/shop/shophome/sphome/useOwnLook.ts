/*
 * Decides which of three looks a shop's home shows and keeps the data for it. `load` tries them in
 * order and stops at the first that is there, setting `state` last or together with its data; the
 * returned values are computed from that state. Once something is shown, a failed request leaves
 * it standing, so a refresh cannot swap one look for another merely because an answer was lost.
 */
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

/** Without the shop's card: the page's header shows the same. */
const readOwn = (text?: string) => readComposed(text).filter(({ kind }) => kind !== 'card')

/** A shop's own look: its pattern, else its parts, else what it composed; a shop without any has `none`. */
export function useOwnLook(shop: number) {
  // 'none' is a settled result like the three looks, so a failed refresh does not replace it
  // either.
  const state = ref<'waiting' | 'failed' | 'pattern' | 'parts' | 'composed' | 'none'>('waiting')
  const decoration = shallowRef<ShopDecoration>()
  const parts = shallowRef<DiyPart[]>([])
  const partsGoods = shallowRef<GoodsCard[]>()
  /** The goods of its parts could not be had. */
  const lacksGoods = ref(false)
  const composed = shallowRef<string>()

  async function load() {
    // Asked for at once but awaited only at the end, so a shop without pattern or parts does not
    // wait for it in turn.
    const composition = findComposedHome(shop)
    const reply = await getLastUpLoad(shop, { hideToast: true })
    // After a failed refresh, what is shown stays.
    const isShown = state.value !== 'waiting' && state.value !== 'failed'
    // Without this answer nobody can tell whether a pattern has priority, so the refresh ends
    // here.
    if (!reply.ok && isShown) return
    const found = reply.ok ? reply.data.redecora : undefined
    // A pattern in use must also be one that `patterns` knows; otherwise the search goes on with
    // the parts.
    if (isInUse(found) && patterns[found!.form_work_ID ?? 0]) {
      decoration.value = found
      state.value = 'pattern'
      return
    }
    const listed = await getDiyList(shop, { refused: '获取装修失败', failed: '获取装修出错' })
    if (listed.ok && listed.data.List?.length) {
      parts.value = listed.data.List
      state.value = 'parts'
      // The parts already show while their goods are fetched, with the goods of an earlier load if
      // there are any.
      const found = await findOffered(partGoods(parts.value))
      // Goods from an earlier load hide the failure.
      lacksGoods.value = !found && !partsGoods.value?.length
      partsGoods.value = found ?? partsGoods.value ?? []
      return
    }
    const text = await composition
    // Only when all three requests were answered can it be said that a shop has no look.
    const isKnown = reply.ok && listed.ok && text !== undefined
    if (!isKnown && isShown) return
    composed.value = text
    // On a first load, composed blocks are shown even if one of the other requests failed.
    if (readOwn(text).length) state.value = 'composed'
    else state.value = isKnown ? 'none' : 'failed'
  }

  return reactive({
    state,
    lacksGoods: computed(() => state.value === 'parts' && lacksGoods.value),
    decoration: computed(() => (state.value === 'pattern' ? decoration.value : undefined)),
    blocks: computed(() =>
      state.value === 'parts' ? readParts(parts.value, partsGoods.value) : readOwn(composed.value),
    ),
    load,
  })
}
