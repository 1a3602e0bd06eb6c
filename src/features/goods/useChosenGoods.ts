import { computed, reactive, shallowRef } from 'vue'
import { wait } from '@/runtime/wait'
import type { GoodsCard } from './card'

const patience = 300

/**
 * A list of goods with chosen ones in front, such as the operator's; `sources` find them, in their order.
 * The list waits only a moment for them: those that come later stand behind what the reader already sees, so
 * that nothing moves under their eyes.
 */
export function useChosenGoods(sources: (() => Promise<GoodsCard[]>)[], list: () => GoodsCard[]) {
  const none = sources.map(() => ({ place: 0, goods: [] as GoodsCard[] }))
  const groups = shallowRef(none)
  let pending: Promise<unknown> = Promise.resolve()
  let isLate = false

  /** Looks for the goods anew, when the list starts again. */
  function load() {
    isLate = false
    const search = Promise.all(
      sources.map(async (find, index) => {
        const goods = await find()
        if (pending !== search) return
        groups.value = groups.value.with(index, { place: isLate ? list().length : 0, goods })
      }),
    )
    pending = search
  }

  /** Drops the chosen goods, and those that are still being loaded. */
  function clear() {
    pending = Promise.resolve()
    groups.value = none
  }

  /** Settles when the list's own goods may show. */
  async function inTime() {
    await Promise.race([pending, wait(patience)])
    isLate = true
  }

  const rows = computed(() => {
    const all = [...list()]
    const fromTheEnd = groups.value.toReversed().sort((one, other) => other.place - one.place)
    for (const { place, goods } of fromTheEnd) all.splice(place, 0, ...goods)
    return all
  })
  return reactive({ rows, load, clear, inTime })
}
