// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { hideToast, shown } from '@/runtime/feedback'
import { type Page, stack } from '@/runtime/stack'
import { grantNewUserGift } from './newUserGift'

test.each([
  ['who waits for it', false, '查找新用户签到活动失败'],
  ['nobody who has gone on', true, undefined],
])('%s hears that there is no gift', async (_, hasGone, told) => {
  // A toast left by the first case would fail the second, which expects none.
  hideToast()
  vi.stubGlobal('fetch', async () => new Response('{"ErrorCode":7}'))
  const gift = grantNewUserGift(5)
  // Pushed only after the call: the gift notes at its start which page the user is on.
  if (hasGone) stack.push({} as Page)
  expect(await gift).toBe(false)
  expect(shown.toast?.text).toBe(told)
})
