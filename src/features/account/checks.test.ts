import { describe, expect, it } from 'vitest'
import {
  accountFault,
  cardNumberFault,
  emailFault,
  mobileFault,
  newAccountFault,
  nicknameFault,
  passwordFault,
  shopNameFault,
} from './checks'

const rule = '密码只允许数字、字母、指定特殊字符(-_.!@#$%^&+*=)组成，长度为6-20位'

describe('passwordFault', () => {
  it.each([
    ['orange123', undefined],
    ['a-_9^!', undefined],
    ['what?!', undefined],
    ['a'.repeat(40), undefined],
    ['!'.repeat(20), undefined],
    ['a!'.repeat(10), undefined],
    ['a!'.repeat(10) + 'a', rule],
    ['!'.repeat(21), rule],
    ['short', rule],
    ['orange 123', rule],
    ['orange123 ', rule],
    ['橙子橙子橙子', rule],
    ['  ', '密码不能为空'],
  ])('%j: %s', (password, fault) => expect(passwordFault(password)).toBe(fault))

  it('judges a long wrong password at once', () => {
    const start = performance.now()
    expect(passwordFault('a'.repeat(100_000) + ' ')).toBe(rule)
    expect(performance.now() - start).toBeLessThan(200)
  })
})

it.each([
  [accountFault, 'ab-_', true],
  [accountFault, '13800000001', true],
  [accountFault, 'abc', false],
  [accountFault, 'a'.repeat(21), false],
  [accountFault, '橙子橙子', false],
  [newAccountFault, 'buyer01', true],
  [newAccountFault, '13800000001', false],
  [newAccountFault, '-__-', false],
  [nicknameFault, '橙', false],
  [nicknameFault, '橙子12_', true],
  [shopNameFault, '橙屿（杭州）', true],
  [shopNameFault, '橙屿_1', false],
  [emailFault, 'a@b.c', true],
  [emailFault, 'a@b', false],
  [mobileFault, '13000000000', true],
  [mobileFault, '12000000000', false],
  [mobileFault, '1300000000', false],
])('%o accepts %s: %s', (check, input, accepted) => expect(check(input) === undefined).toBe(accepted))

it.each([
  ['11010519491231002X', undefined],
  ['110105194912310021', '身份证号码有误，请核对'],
  ['11010519490231002X', '身份证号码的出生日期有误'],
  ['1101051949123100', '身份证号码应为18位'],
])('the identity card %s', (card, fault) => {
  expect(cardNumberFault(card, Date.UTC(2026, 0, 1))).toBe(fault)
})
