// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { hideToast, shown } from '@/runtime/feedback'
import { operator } from '@/store/operator'
import { download } from './installPackage'

const newest = 'https://files.example/newest.apk'
const fixed = operator.packageAddress
const opened = vi.fn()

beforeEach(() => {
  opened.mockClear()
  hideToast()
  vi.stubGlobal('open', opened)
})

test.each([
  ['the newest package', { code: 0, data: { list: [{ edition_url: newest }] } }, newest, undefined],
  ['the fixed one when there is none', { code: 0, data: { list: [] } }, fixed, undefined],
  ['the fixed one after a refusal', { code: 7, msg: '忙' }, fixed, '获取版本最新安装包失败'],
  ['the fixed one without an answer', undefined, fixed, '获取版本最新安装包出错'],
])('a download opens %s', async (_, answer, address, told) => {
  vi.stubGlobal('fetch', async () => {
    if (!answer) throw new TypeError('offline')
    return new Response(JSON.stringify(answer))
  })
  download('')
  await vi.waitFor(() => expect(opened).toHaveBeenCalledOnce())
  expect(opened.mock.calls[0][0]).toBe(address)
  expect(shown.toast?.text).toBe(told)
})

test.each([
  ['https://files.example/app', 1],
  ['chengyu://pages/goods/goods?id=5', 1],
  ['javascript:alert(1)', 0],
])('the address set by the operator, %s, opens %i windows', (address, windows) => {
  download(address)
  expect(opened).toHaveBeenCalledTimes(windows)
})
