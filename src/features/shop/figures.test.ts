import { expect, test } from 'vitest'
import { shopfansStr } from './figures'

test.each([
  [0, '0'],
  [99_999, '99999'],
  [100_000, '10.0万'],
  [124_680, '12.4万'],
  [129_999, '13.0万'],
])('%i followers are told as %s', (count, text) => expect(shopfansStr(count)).toBe(text))
