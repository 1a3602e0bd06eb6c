import { expect, it } from 'vitest'
import { bandcardnoHide, bankCardAttribution, bankCardFault } from './bankCard'

it.each([
  ['', ''],
  ['1', '*'],
  ['1234', '****'],
  ['12345', '*2345'],
  ['123456', '**3456'],
  ['6222020200000012', '************0012'],
])('%j is shown as %j', (number, shown) => expect(bandcardnoHide(number)).toBe(shown))

it.each([
  [16, true],
  [17, true],
  [19, true],
  [0, false],
  [15, false],
  [18, false],
  [20, false],
])('a number of %i digits: %s', (length, isRight) => {
  expect(!bankCardFault('6'.repeat(length))).toBe(isRight)
  expect(bankCardFault('0'.repeat(length))).toBeDefined()
})

it('reads a number with its gaps, and who issued it', () => {
  expect(bankCardFault(' 6222 0202 0000 0012 ')).toBeUndefined()
  expect(bankCardAttribution('6222020200000012')).toEqual({
    bankName: '中国工商银行',
    cardTypeName: '储蓄卡',
  })
  expect(bankCardAttribution('6225550200000012')?.cardTypeName).toBe('信用卡')
  expect(bankCardAttribution('9999990200000012')).toBeUndefined()
})
