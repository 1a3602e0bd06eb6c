import { expect, it } from 'vitest'
import { buyer, owner } from '@/common/session'
import { settings } from '@/store/settings'
import { type Greeted, welcome } from './welcome'

const base: Greeted = {
  method: 'password',
  userType: buyer,
  user: { ID: 5, mobile: '13800000001' },
  isNew: false,
  hasGift: false,
}
const first = `您的初始密码为${settings.initialPassword}，`
const urgent = '请尽快前往【我的】-【个人信息】进行修改！'
const gift = '【我的】-【积分签到】-【可签到积分】中进行领取。'

it.each<[Partial<Greeted>, string, boolean]>([
  [{}, '登录成功！', false],
  [{ user: { ID: 5 } }, `登录成功！暂未绑定手机号，${urgent}`, true],
  [{ userType: owner, user: { ID: 5, phone: '13700000001' } }, '登录成功！', false],
  [{ isNew: true }, '注册成功！', false],
  [{ isNew: true, method: 'smsCode' }, `注册成功！${first}${urgent}`, true],
  [
    { isNew: true, method: 'weChat', user: { ID: 5 }, hasGift: true },
    `注册成功！${first}暂未绑定手机号，${urgent}已成功领取新人积分签到福利，可在${gift}`,
    true,
  ],
  [
    { isNew: true, method: 'registration', hasGift: true },
    `注册成功！已成功领取新人积分签到福利，可到${gift}`,
    false,
  ],
])('%o', (greeted, text, isUrgent) => {
  expect(welcome({ ...base, ...greeted })).toEqual({ text, isUrgent })
})
