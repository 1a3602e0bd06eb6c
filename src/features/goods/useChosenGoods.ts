import { computed, reactive, shallowRef } from 'vue'
import { onShow } from '@/runtime/page'
import { wait } from '@/runtime/wait'
import type { GoodsCard } from './card'

const patience = 300

/**
 * A list of goods with chosen ones in front, such as the operator's; `sources` find them, in their order.
 * The list waits only a moment for them: those that come later stand behind what the reader already sees, or in the
 * place of those of before, so that nothing moves under their eyes.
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
        const former = groups.value[index]
        const late = former.goods.length ? former.place : list().length
        groups.value = groups.value.with(index, { place: isLate ? late : 0, goods })
      }),
    )
    pending = search
  }

  /** Who comes back sees the same goods, as they are now. */
  async function renew() {
    const shown = groups.value
    if (!shown.some(({ goods }) => goods.length)) return
    const found = (await Promise.all(sources.map(find => find()))).flat()
    if (groups.value !== shown) return
    groups.value = shown.map(({ place, goods }) => ({
      place,
      goods: goods.map(item => found.find(({ ID }) => ID === item.ID) ?? item),
    }))
  }
  onShow(renew)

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
