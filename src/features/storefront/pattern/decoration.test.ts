/*
 * Pins how links and chosen goods are parsed, malformed entries included.
 */
import { expect, test } from 'vitest'
import { readGoods, readPictures } from './decoration'

// Places count from 1: the last list names place 9 of three, a non-number and no place.
test.each([
  ['56,2', [undefined, 56, undefined]],
  ['56,2。7,3', [undefined, 56, 7]],
  ['56,9。x,1。8', [undefined, undefined, undefined]],
  [undefined, [undefined, undefined, undefined]],
])('pictures with the links %s lead to %o', (links, goods) => {
  expect(readPictures('a,b,c', links).map(picture => picture.goods)).toEqual(goods)
})

test('a shop sells some of its goods for others', () => {
  expect(readGoods('12,,34。true,x')).toEqual([
    { id: 12, agent: false },
    { id: 34, agent: true },
  ])
})
