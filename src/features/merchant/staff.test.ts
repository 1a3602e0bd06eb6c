import { expect, test } from 'vitest'
import { memberFields, memberOf, staffRecord } from './staff'

const fields = memberFields(false)
const account = '账号只允许字母、数字、下划线、减号组成，长度为4-20位'
const password = '密码只允许数字、字母、指定特殊字符(-_.!@#$%^&+*=)组成，长度为6-20位。'

test.each([
  ['username', ' ', '请填写店员信息'],
  ['username', '1234', '账号不能由纯数字组成'],
  ['username', '--__', '账号不能由纯数字、纯减号（-）和下划线（_）组成。'],
  ['username', 'ab', account],
  ['username', 'a b c', account],
  ['username', ' ab_1 ', undefined],
  ['password', 'abc^123', password],
  ['password', '12345', password],
  ['password', 'abc?123', undefined],
  ['nickname', '橙', '昵称只允许中文、数字、英文、-、_组成，长度在2-20位。'],
  ['real_name', '沈 青', '姓名只允许中文、数字、英文、-、_组成，长度在2-20位。'],
  ['real_name', '沈青01', undefined],
  ['mobile', '12912345678', '请填写正确手机号码'],
  ['mobile', '13912345678 ', undefined],
] as const)('%s "%s": %s', (name, text, fault) => expect(fields[name].check!(text)).toBe(fault))

test.each([
  [{ role: '2,4', role_status: 0 }, [2, 4]],
  [{ role: '', role_status: 2 }, [2]],
  [{ role: '0,9' }, [0]],
  [{}, []],
])('the roles of %o are %o', (record, roles) => expect(memberOf({ ID: 1, ...record }).role).toEqual(roles))

test('a member is sent with roles in order and texts without blanks around them', () => {
  const member = { ...memberOf({ ID: 1, username: ' ab01 ', sex: 1 }), password: 'secret1 ', role: [4, 0, 2] }
  expect(staffRecord(member)).toMatchObject({ username: 'ab01', password: 'secret1', sex: 1, role: '0,2,4' })
})
