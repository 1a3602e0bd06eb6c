import { type Component, defineComponent, h } from 'vue'
import OnlyFor, { type Audience } from './common/OnlyFor.vue'

/**
 * The view of each route. The table names every file of every page, so it comes with the second page and not with
 * the first. Views are lower-case files; a capital marks a part that its page imports itself.
 */
export const views = import.meta.glob<{ default: Component }>([
  './pages/**/[a-z]*.vue',
  './pages/protocol/SDK/SDK.vue',
  '!./pages/tabBar/home/home.vue',
])

/** A view that is set up only for those whom it is for. */
export const limitView = (view: Component, only: Audience) =>
  defineComponent(() => () => h(OnlyFor, only, () => h(view)))
