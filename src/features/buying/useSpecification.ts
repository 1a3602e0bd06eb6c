/*
 * Loads the specifications of an item and holds which one the buyer has chosen and how many. The
 * choice is stored as an id and looked up in the current list, so a renewed list brings its new
 * stock and price along. `load` reads the id of the goods at once, so they must be there before it
 * is called.
 */
import { computed, reactive, type Ref, ref, shallowRef } from 'vue'
import { fitQuantity } from '@/common/quantity'
import { apiaxios } from '@/common/request'
import { toast } from '@/runtime/feedback'
import type { GoodsRecord, SkuRecord } from '@/features/goods/records'
import { defaultSku } from './specification'

export interface SkuChoice {
  sku: number
  quantity: number
}

/** The specifications of an item, and the buyer's choice among them. */
export function useSpecification(goods: Ref<GoodsRecord | undefined>) {
  const list = shallowRef<SkuRecord[]>([])
  const state = ref<'waiting' | 'ready' | 'failed'>('waiting')
  const chosenId = ref<number>()
  const quantity = ref(1)
  const chosen = computed(() => list.value.find(({ ID }) => ID === chosenId.value))

  /** Renewed, the list keeps the choice. Nothing takes the place of one that has sold out: the buyer chooses anew. */
  async function load(wished?: SkuChoice) {
    if (state.value === 'failed') state.value = 'waiting'
    const reply = await apiaxios<{ list?: SkuRecord[] }>({
      url: '/Sk/getSkuList',
      data: { goodsID: goods.value!.ID },
    })
    if (!reply.ok) {
      // A renewal that fails while the list is ready leaves the old list and the choice in use.
      if (state.value === 'waiting') state.value = 'failed'
      return
    }
    list.value = reply.data.list ?? []
    if (wished?.sku) [chosenId.value, quantity.value] = [wished.sku, wished.quantity]
    else if (state.value === 'waiting') chosenId.value = defaultSku(list.value, goods.value?.marketPrice)?.ID
    // This also drops an id that the new list no longer has, since a missing record has no stock
    // either.
    if (!chosen.value?.Stock) [chosenId.value, quantity.value] = [undefined, 1]
    state.value = 'ready'
    // Comes after the choice is settled, because the quantity is fitted to the stock of that very
    // specification.
    quantity.value = fitQuantity(quantity.value, chosen.value?.Stock ?? 0).quantity
  }

  function choose(sku: SkuRecord) {
    if (!sku.Stock) return toast('该规格暂时缺货')
    if (sku.ID === chosenId.value) return
    chosenId.value = sku.ID
    quantity.value = 1
  }

  return reactive({ list, state, chosen, quantity, load, choose })
}

export type Specification = ReturnType<typeof useSpecification>
