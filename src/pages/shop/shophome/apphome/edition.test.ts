/*
 * Checks how the comma-separated texts of a shop's home edition become blocks and banner routes,
 * and how entries are spread over rows.
 */
import { expect, test } from 'vitest'
import { bannersOf, blocksOf, entryColumns } from './edition'

// In "2,5,x,1" the 5 lies past the four blocks and x is no number, so only 2 and 1 remain.
test.each([
  [undefined, 'search categories entries banners'],
  ['', 'search categories entries banners'],
  ['3,1', 'entries search'],
  ['1,1,4', 'search search banners'],
  ['2,5,x,1', 'categories search'],
])('position %s shows %s', (position, shown) => expect(blocksOf({ position }).join(' ')).toBe(shown))

test('a banner leads to the page behind the first mark of its link', () => {
  const banner_url = 'https://a.example/#/pages/a?x=1#/pages/b,https://a.example/'
  // The second link has no mark and the third picture has no link, so neither gets a route.
  expect(bannersOf({ banner_imgs: '1.png,2.png,3.png', banner_url }).map(({ route }) => route)).toEqual([
    '/pages/a?x=1',
    undefined,
    undefined,
  ])
})

test.each([
  [1, 1],
  [5, 5],
  [6, 3],
  [7, 4],
])('%i entries stand %i to a row', (count, columns) => expect(entryColumns(count)).toBe(columns))
