/*
 * Checks that values are encoded and that no parameters leave no "?".
 */
import { expect, test } from 'vitest'
import { getUrlParam } from './query'

test.each([
  [{}, ''],
  [{ a: 'x y', b: 2 }, '?a=x%20y&b=2'],
  [{ url: '/a?b=c&d' }, '?url=%2Fa%3Fb%3Dc%26d'],
])('%o is written %s', (params, query) => expect(getUrlParam(params)).toBe(query))
