import { expect, test } from 'vitest'
import { checkSocialCardNumber } from './creditCode'

test.each([
  ['91350100M000100Y43', true],
  ['91350100m000100y43', true],
  ['91350100M000100Y44', false], // last check character
  ['91350100M000100Y30', false], // check of the organisation
  ['91350100M000100Y4', false],
  ['21350100M000100Y4A', false], // no such kind of organisation
  ['91350100M0_0100Y43', false],
  ['', false],
])('%s is valid: %s', (code, valid) => expect(checkSocialCardNumber(code)).toBe(valid))
