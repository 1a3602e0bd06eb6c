import { reactive, shallowReactive } from 'vue'
import type { Faults } from '@/common/form/useForm'
import type { Option } from '@/common/form/options'
import { getCategoriesList } from '@/features/goods/categories'

/** The levels at which an item may be placed, from the top. */
export const levels = ['first', 'second', 'third', 'four'] as const
export type Level = (typeof levels)[number]
export type CategoryPath = Record<Level, number | undefined>

/** Reads the options of each level as the one above it is chosen. */
export function useCategoryPath() {
  /** By level; a level without options is not offered, one that isn't known yet has none to show. */
  const options = shallowReactive<(Option<number>[] | undefined)[]>([undefined])
  /** Whose children are wanted at each level: the answer to an older choice is dropped. */
  const wanted: (number | undefined)[] = []

  async function load(place: number, parentId = 0) {
    wanted[place] = parentId
    for (let below = place; below < levels.length; below++) options[below] = undefined
    const reply = await getCategoriesList(parentId ? { parentId } : undefined)
    if (wanted[place] !== parentId || !reply.ok) return
    options[place] = (reply.data.list ?? []).map(({ ID, name }) => ({ value: ID, text: name }))
  }

  /** The deepest level that is chosen, while it isn't known what lies below. */
  function openLevel(path: CategoryPath) {
    const place = levels.findLastIndex(level => path[level])
    return place < levels.length - 1 && !options[place + 1] ? levels[place] : undefined
  }

  return reactive({
    options,
    begin: () => load(0),
    /** A choice clears all below it, since that belongs to what was chosen before. */
    choose(path: CategoryPath, level: Level) {
      const place = levels.indexOf(level)
      for (const below of levels.slice(place + 1)) path[below] = undefined
      // An older question about a deeper level has lost its meaning.
      wanted.length = place + 1
      const chosen = path[level]
      if (chosen && place + 1 < levels.length) return load(place + 1, chosen)
    },
    hidden: () => levels.slice(1).filter((_level, index) => !options[index + 1]?.length),
    /** The deepest level that is chosen, by its id and name. */
    last(path: CategoryPath) {
      const place = levels.findLastIndex(level => path[level])
      return options[place]?.find(({ value }) => value === path[levels[place]])
    },
    /** What is wrong while it isn't known whether the chosen one has levels below. */
    faults(path: CategoryPath): Faults<CategoryPath> {
      const open = openLevel(path)
      return open ? { [open]: '下级分类还没有加载，请稍候再提交' } : {}
    },
    /** Asks again for what lies below the chosen one, since the answer may have been lost. */
    complete(path: CategoryPath) {
      const open = openLevel(path)
      if (open) load(levels.indexOf(open) + 1, path[open])
    },
  })
}
