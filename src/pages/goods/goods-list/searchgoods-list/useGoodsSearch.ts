import { computed, reactive, ref, shallowRef } from 'vue'
import { usePagedList } from '@/common/usePagedList'
import { sortFields } from '@/features/goods/sorting'
import { onShow } from '@/runtime/page'
import { type Brand, type Filter, filterFields, noFilter, priceRanges, type Sort } from './filter'
import type { GoodsSource } from './source'

/** Goods that match a word, sorted and narrowed. */
export function useGoodsSearch(source: GoodsSource) {
  /** What stands in the search field. */
  const typed = ref('')
  /** What the goods were searched for. */
  const word = ref('')
  const sort = ref<Sort>({ by: 'recommended', ascending: false })
  const filter = shallowRef<Filter>(noFilter)
  const brands = shallowRef<Brand[]>([])
  const highestPrice = ref(0)

  const found = usePagedList({
    load: paging =>
      source.load(word.value, paging, { ...sortFields(sort.value), ...filterFields(filter.value) }),
    isBrowsed: true,
  })
  // The first search is started by the page.
  onShow(() => {
    if (found.state !== 'new') found.renew()
  })

  async function loadChoices() {
    const asked = word.value
    if (!source.choices) return
    const answers = await Promise.all([source.choices.brands(asked), source.choices.highestPrice(asked)])
    if (asked === word.value) [brands.value, highestPrice.value] = answers
  }

  function take() {
    word.value = typed.value.trimStart()
    loadChoices()
  }
  /** Starts again, with what the field says by now; the goods of the search before are gone at once. */
  function start() {
    if (word.value !== typed.value.trimStart()) take()
    return found.start()
  }

  return reactive({
    typed,
    word,
    sort,
    filter,
    brands,
    ranges: computed(() => priceRanges(highestPrice.value)),
    found,
    reload() {
      take()
      return found.reload()
    },
    search(text: string) {
      typed.value = text
      brands.value = []
      // Another word has other brands.
      filter.value = { ...filter.value, brand: undefined }
      take()
      return found.start()
    },
    sortBy(by: Sort) {
      sort.value = by
      return start()
    },
    narrow(by: Filter) {
      filter.value = by
      return start()
    },
  })
}
