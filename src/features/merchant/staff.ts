import { filled, fits } from '@/common/form/checks'
import type { Fields } from '@/common/form/useForm'
import { optionsOf } from '@/common/form/options'
import { genders, roleNames } from '@/common/roles'
import type { UserRecord } from '@/common/session'
import {
  accountRule,
  mobileFault,
  nicknameFault,
  passwordHint,
  shopPasswordRule,
} from '@/features/account/checks'

/** What an owner fills in about somebody who works in the shop. */
interface Member {
  username: string
  nickname: string
  real_name: string
  mobile: string
  sex: number
  remark: string
  password: string
  /** Numbers of `roleNames`. */
  role: number[]
}

const missing = '请填写店员信息'
const given = filled(missing)
const nameHint = '提示：由中文、数字、英文、-、_组成，长度为2-20位。'

/** `isKnown`: the account's name stays what it is. */
export const memberFields = (isKnown: boolean): Fields<Member> => ({
  username: {
    value: '',
    label: '账号',
    placeholder: '请输入店员账号',
    hint: '提示：由字母、数字、-、_组成，长度4-20位。不能由纯数字、纯减号、下划线组成。',
    required: true,
    readonly: isKnown,
    maxlength: 30,
    autocomplete: 'off',
    autocapitalize: 'off',
    check: fits(
      [/./, missing],
      [accountRule, '账号只允许字母、数字、下划线、减号组成，长度为4-20位'],
      [/\D/, '账号不能由纯数字组成'],
      [/[^_-]/, '账号不能由纯数字、纯减号（-）和下划线（_）组成。'],
    ),
  },
  nickname: {
    value: '',
    label: '昵称',
    placeholder: '请输入店员昵称，必填',
    hint: nameHint,
    required: true,
    maxlength: 20,
    check: text => given(text) ?? nicknameFault(text.trim()),
  },
  real_name: {
    value: '',
    label: '姓名',
    placeholder: '请输入店员姓名，必填',
    hint: nameHint,
    required: true,
    maxlength: 20,
    check: text => given(text) ?? nicknameFault(text.trim())?.replace('昵称', '姓名'),
  },
  mobile: {
    value: '',
    label: '电话',
    placeholder: '请输入店员电话，必填',
    required: true,
    inputmode: 'tel',
    check: text => given(text) ?? mobileFault(text.trim()),
  },
  sex: { value: 0, label: '性别', control: 'choice', options: optionsOf(genders) },
  remark: { value: '', label: '备注', control: 'area', placeholder: '请输入备注，选填', limit: 255 },
  password: {
    value: '',
    label: '密码',
    placeholder: '请输入店员密码，必填',
    hint: passwordHint,
    required: true,
    maxlength: 20,
    autocomplete: 'new-password',
    check: fits(
      [/./, missing],
      [shopPasswordRule, '密码只允许数字、字母、指定特殊字符(-_.!@#$%^&+*=)组成，长度为6-20位。'],
    ),
  },
  role: {
    value: [],
    label: '权限设置',
    control: 'choice',
    required: true,
    options: optionsOf(roleNames),
    check: filled('请选择店员权限'),
  },
})

/** A record in the form; a record without a role list still has its single role of old. */
export function memberOf(record: UserRecord): Omit<Member, 'password'> {
  const { username = '', nickname = '', real_name = '', mobile = '', sex = 0, remark = '' } = record
  const roles = record.role ? record.role.split(',') : [record.role_status ?? -1]
  const role = roles.map(Number).filter(number => number in roleNames)
  return { username, nickname, real_name, mobile, sex, remark, role }
}

/** The form as the server takes it. */
export function staffRecord({ sex, role, ...texts }: Member) {
  const trimmed = Object.entries(texts).map(([name, text]) => [name, text.trim()])
  return { ...Object.fromEntries(trimmed), sex, role: [...role].sort().join() }
}
