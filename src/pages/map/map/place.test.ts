/*
 * Checks that `readPlace` turns texts into numbers, fills missing names with empty ones and gives
 * undefined without a valid position, such as a latitude of 130, beyond 90.
 */
import { expect, test } from 'vitest'
import { readPlace } from './place'

const place = { lat: 30.25, lng: 120.16, title: '橙屿果园', addres: '西湖区 1 号' }

test.each([
  ['a whole place', JSON.stringify(place), place],
  ['numbers as texts', '{"lat":"30.25","lng":"120.16"}', { lat: 30.25, lng: 120.16, title: '', addres: '' }],
  ['no position', '{"lat":null,"title":"x"}', undefined],
  ['off the globe', '{"lat":130,"lng":120}', undefined],
  ['no object', 'null', undefined],
  ['no JSON', '西湖区', undefined],
  ['nothing', undefined, undefined],
])('%s', (_, text, read) => expect(readPlace(text)).toEqual(read))
