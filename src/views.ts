import type { Component } from 'vue'

/**
 * The view of each route. The table names every file of every page, so it comes with the second page and not with
 * the first. Views are lower-case files; a capital marks a part that its page imports itself.
 */
export const views = import.meta.glob<{ default: Component }>([
  './pages/**/[a-z]*.vue',
  './pages/protocol/SDK/SDK.vue',
  '!./pages/tabBar/home/home.vue',
])
