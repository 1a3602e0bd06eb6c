// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { entryPage, routes } from './pages'
import { views } from './views'

vi.mock('./pages/tabBar/home/home.vue', () => ({ default: {} }))

test('each route has its view, and each view its route', () => {
  const paths = Object.keys(views).map(file => file.slice(1, -'.vue'.length))
  // The table of views leaves out the entry page, which pages.ts imports itself, so its path is
  // added by hand.
  expect([...paths, entryPage].sort()).toEqual(Object.keys(routes).sort())
})
