import { beforeEach, expect, test, vi } from 'vitest'
import { questions, shown } from '@/runtime/feedback'
import { useFollow } from './useFollow'

const { apiaxios2, session, show } = vi.hoisted(() => ({
  apiaxios2: vi.fn(),
  session: { uid: 5, userType: 1 },
  show: [] as (() => void)[],
}))
vi.mock('@/common/request', () => ({ apiaxios2 }))
vi.mock('@/runtime/page', () => ({
  onShow: (listener: () => void) => show.push(listener),
  onPullDownRefresh: () => {},
}))
vi.mock('@/common/requireSignIn', () => ({ requireSignIn: () => true }))
vi.mock('@/common/session', () => ({ buyer: 1, signedIn: () => session }))

/** The service keeps one follow; `answers` says whether it does what it is asked. */
let isKept: boolean
let answers: boolean
beforeEach(() => {
  ;[isKept, answers, session.userType] = [false, true, 1]
  apiaxios2.mockReset().mockImplementation(async ({ url }: { url: string }) => {
    if (!answers) return { ok: false }
    if (url.endsWith('insertCollect')) isKept = true
    if (url.endsWith('updataCollect')) isKept = false
    return { ok: true, data: { look: isKept, total: Number(isKept) } }
  })
})

async function openShop() {
  const shop = useFollow(() => 301)
  show.at(-1)!()
  await vi.waitFor(() => expect(shop.followTotal).toBe(Number(isKept)))
  return shop
}

test('the button turns at once, and back when the service refuses', async () => {
  const shop = await openShop()
  answers = false
  const refused = shop.gofollow()
  expect(shop.follow).toBe(true)
  await refused
  expect(shop.follow).toBe(false)

  answers = true
  await shop.gofollow()
  await vi.waitFor(() => expect([shop.follow, shop.followTotal]).toEqual([true, 1]))
})

test('who follows a shop already does not follow it twice', async () => {
  isKept = true
  const shop = useFollow(() => 301)
  await shop.gofollow()
  expect(shop.follow).toBe(true)
  expect(apiaxios2).not.toHaveBeenCalledWith(
    expect.objectContaining({ url: expect.stringMatching('insert') }),
  )
})

test('a shop is left only by who is sure', async () => {
  isKept = true
  const shop = await openShop()
  for (const isSure of [false, true]) {
    const tap = shop.gofollow()
    const question = questions.pop()!
    if (question.kind === 'dialog') question.answer(isSure)
    await tap
    expect([shop.follow, isKept]).toEqual([!isSure, !isSure])
  }
})

test('a shop follows no shop', async () => {
  session.userType = 2
  await (await openShop()).gofollow()
  expect([isKept, shown.toast?.text]).toEqual([false, '当前用户不是买家'])
})
