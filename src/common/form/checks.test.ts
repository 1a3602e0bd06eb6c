/*
 * Runs the form checks over typed texts and other values; a check answers undefined when the value
 * fits, and otherwise the fault to show.
 */
import { expect, test } from 'vitest'
import { amount, filled, optional, wholeNumber } from './checks'

const missing = '请填写'
/**
 * The bounds are in cents, so they stand for 0.01 and 1000.00 yuan.
 */
const price = amount(missing, { least: 1, most: 100_000 })
const count = wholeNumber(missing, { least: 1 })

// The form is judged before the bounds: "-1" is called malformed, not too small.
test.each([
  [price, ' ', missing],
  [price, '0.01', undefined],
  [price, '0', '不能小于0.01'],
  [price, '1000', undefined],
  [price, '1000.01', '不能大于1000.00'],
  [price, '1.005', '金额格式不正确，最多两位小数'],
  [price, '-1', '金额格式不正确，最多两位小数'],
  [count, '', missing],
  [count, '0', '不能小于1'],
  [count, '12', undefined],
  [count, '1.5', '只能填写整数'],
  [count, '1e3', '只能填写整数'],
  [optional(count), '', undefined],
  [optional(count), 'x', '只能填写整数'],
])('check %# of "%s" says %s', (check, text, fault) => expect(check(text)).toBe(fault))

// The number 0 is a value that was given, so a plain test for falsy values would be wrong here.
test.each([
  [' ', true],
  [undefined, true],
  [[], true],
  ['a', false],
  [0, false],
  [['a.png'], false],
])('%j is missing: %s', (value, isMissing) =>
  expect(filled(missing)(value)).toBe(isMissing ? missing : undefined),
)
