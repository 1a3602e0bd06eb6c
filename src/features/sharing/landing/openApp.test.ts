// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { topPage } from '@/runtime/stack'
import { appLink, openurl } from './openApp'

test.each([
  ['a page with parameters', 'pages/goods/goods', 'id=12&shopid=3', 'pages/goods/goods?id=12&shopid=3'],
  ['a page alone', 'pages/goods/goods', undefined, 'pages/goods/goods'],
  ['no page', undefined, 'id=12', ''],
  ['a value that holds parameters', 'pages/a', 'x=1%26y%3D2&z=3', 'pages/a?x=1%26y%3D2&z=3'],
  ['such a value in second place', 'pages/a', 'x=1&y=%E6%A9%99%26id%3D9', 'pages/a?x=1&y=%E6%A9%99%26id%3D9'],
  [
    'a value that is an address',
    'pages/a',
    'to=https%3A%2F%2Fb.example',
    'pages/a?to=https%3A%2F%2Fb.example',
  ],
])('the landing page leads on to %s', (_, url, params, target) => {
  openurl(url, params)
  expect(topPage().path).toBe('/pages/tabBar/home/openordown')
  expect(appLink(topPage().query)).toBe(`chengyu://${target}`)
})
