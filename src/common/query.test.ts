import { expect, test } from 'vitest'
import { getUrlParam, urlParamConvertObj } from './query'

test.each([
  [{}, ''],
  [{ a: 'x y', b: 2 }, '?a=x%20y&b=2'],
  [{ url: '/a?b=c&d' }, '?url=%2Fa%3Fb%3Dc%26d'],
])('%o is written %s', (params, query) => expect(getUrlParam(params)).toBe(query))

test.each([
  ['a=x%20y&b=2', { a: 'x%20y', b: '2' }],
  ['a&b=1=2', { a: undefined, b: '1' }],
  ['', {}],
])('"%s" is read as %o', (text, params) => expect(urlParamConvertObj(text)).toStrictEqual(params))
