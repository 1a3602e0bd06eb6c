/*
 * Runs one fixed set of categories through the tab and cell rules of several hosts, then checks
 * how many cells gridCells fills.
 */
import { expect, test } from 'vitest'
import { type Category, gridCells } from './categories'
import { activity, type CategoryHost, home, otherHome, services } from './categoryHosts'

const category = (ID: number, name: string, sort: number, isIndexShow = true) => ({
  ID,
  name,
  sort,
  isIndexShow,
})

/**
 * Three shown rows share sort 1 and keep their order 2, 3, 5 when sorted; reversed for the cells,
 * that gives 1, 5, 3, 2. Row 4 is hidden and appears only where a host passes its rows through
 * untouched.
 */
const categories = [
  category(1, '女装', 3),
  category(2, '医药', 1),
  category(3, '水果', 1),
  category(4, '隐藏', 2, false),
  category(5, '茶饮', 1),
]
const names = (rows: Category[]) => rows.map(row => row.name).join(' ')

test.each<[string, CategoryHost, tabs: string, cells: string]>([
  ['home', home, '水果 茶饮 女装', '女装 茶饮 水果 医药'],
  ['services', services, '医药 水果 茶饮 女装', '女装 茶饮 水果 医药'],
  ['an activity of all categories', activity(), '水果 茶饮 女装', '女装 茶饮 水果 医药'],
  ['an activity of one category', activity(12), '女装 医药 水果 茶饮', '女装 医药 水果 茶饮'],
  ['the other home', otherHome, '女装 医药 水果 隐藏 茶饮', '女装 茶饮 水果 医药'],
])('categories shown on %s', (_, host, tabs, cells) => {
  expect(names(host.tabs(categories))).toBe(tabs)
  expect(names(host.cells(categories))).toBe(cells)
})

// Exactly 15 categories fit; with a sixteenth, "more" takes the last cell and leaves 14.
test.each([
  [15, true, 15],
  [16, true, 14],
  [16, false, 15],
])('of %i categories, with "more" %s, %i have a cell', (count, more, cells) => {
  const all = Array.from({ length: count }, (_, index) => category(index, '', 0))
  expect(gridCells(all, more)).toHaveLength(cells)
})
