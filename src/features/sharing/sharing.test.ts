// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import { buyer, owner, type SessionRecord, setStorage, staff } from '@/common/session'
import type { GoodsCard } from '@/features/goods/card'
import { settings } from '@/store/settings'
import { goodsPoster } from './goodsPoster'
import { shareLink } from './links'
import { currentSharer } from './sharer'
import { failureText } from './weChat'

beforeEach(() => localStorage.clear())

test.each([
  [-2, '用户取消操作'],
  [-6, '网络错误'],
  [-8, '未安装微信客户端'],
  [-10, '授权打开微信应用失败'],
  [-3, '分享出错:发送失败'],
])('share failure %i', (code, text) => expect(failureText({ code, errMsg: '发送失败,请检查' })).toBe(text))

test('a value in a share link cannot add parameters', () => {
  expect(shareLink('/pages/goods/goods', { id: 5, name: 'a&userid=9', chainid: undefined })).toBe(
    `${settings.webOrigin}/#/pages/goods/goods?id=5&name=a%26userid%3D9`,
  )
})

const userInfo = { ID: 5, nickname: '小满', avatar: 'face.svg', mobile: '13812345678' }
const shopInfo = { ID: 7, name: '橙屿果园', avatar: 'shop.svg', mobile: '13987654321' }

test.each<[string, Partial<SessionRecord> | undefined, string[]]>([
  ['a guest', undefined, ['游客']],
  ['a buyer', { userType: buyer, userInfo }, ['小满', '138****5678的分享']],
  ['a buyer without a number', { userType: buyer, userInfo: { ID: 5, nickname: '小满' } }, ['小满']],
  ['a shop owner', { userType: owner, userInfo, shopInfo }, ['橙屿果园', '139****4321的分享']],
  ['a staff member', { userType: staff, userInfo, shopInfo }, ['橙屿果园', '139****4321的分享']],
])('the poster of %s names who shares it', (_, session, signature) => {
  if (session) setStorage({ uid: 5, utoken: 'token', ...session })
  const card = { goods_thumb: 'apple.svg', price: 1250 } as GoodsCard
  const { views } = goodsPoster([card], currentSharer(), 'link')
  const texts = views.flatMap(view => (view.type === 'text' ? view.text : []))
  expect(texts).toEqual(['￥12.50', ...Array(5).fill('￥0'), ...signature, '打开微信扫一扫'])
})

test.each([
  ['whose goods are still on their way', false],
  ['without goods', true],
])('the poster of a mall %s is drawn: %s', (_, isEmpty) => {
  const { views } = goodsPoster([], currentSharer(), 'link', isEmpty)
  expect(views.some(view => view.type === 'image' && view.isNeeded)).toBe(!isEmpty)
})
