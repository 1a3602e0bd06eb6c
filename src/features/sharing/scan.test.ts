import { expect, test } from 'vitest'
import { settings } from '@/store/settings'
import { scannedRoute } from './scan'

const origin = settings.webOrigin

test.each([
  ['a page of the mall', `${origin}/#/pages/goods/goods?id=5`, '/pages/goods/goods?id=5'],
  ['only the first route of two', `${origin}/#/pages/a?x=1/#/pages/b`, '/pages/a?x=1'],
  ['another host', 'https://elsewhere.example/#/pages/goods/goods?id=5', undefined],
  ['a host that starts alike', `${origin}.elsewhere.example/#/pages/goods/goods`, undefined],
  ['the web home', `${origin}/`, undefined],
  ['no route behind the mark', `${origin}/#/`, undefined],
  ['a slash too many', `${origin}//#/pages/goods/goods`, undefined],
  ['any other text', '6901234567892', undefined],
])('%s', (_, text, route) => expect(scannedRoute(text)).toBe(route))
