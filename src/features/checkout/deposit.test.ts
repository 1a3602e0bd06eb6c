/*
 * Pairs typed amounts with their refusals: `parseFloat` reads "12元" as 12, so only `cents` stops
 * it.
 */
import { expect, test } from 'vitest'
import { depositFault } from './deposit'

test.each([
  ['', '请输入正确金额'],
  ['元', '请输入正确金额'],
  ['12元', '请输入正确金额'],
  ['0', '请输入大于0的金额'],
  ['-5', '请输入大于0的金额'],
  ['10.555', '最多只能输入两位小数哦~'],
  ['10.5', undefined],
  ['10.55', undefined],
])('"%s" to top up: %s', (text, fault) => expect(depositFault(text)).toBe(fault))
