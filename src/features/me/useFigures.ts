/*
 * Loads the numbers on a user's page, each with its own state, so a slow or failed request does
 * not hold back the others. useFigure numbers its requests and keeps an answer only if it is newer
 * than the one shown. The functions below it turn failed replies into undefined, which useFigure
 * treats as not learned. useFigures ties them together under one load.
 */
import { reactive, type Ref, shallowRef, watch } from 'vue'
import { askMarket } from '@/common/market'
import { apiaxios } from '@/common/request'
import { buyer, type User } from '@/common/session'
import { getChainUserSumCashBack } from '@/features/chain/assets'
import { orderScope } from '@/features/order/list/scope'
import { getUserStatistics } from '@/features/points/statistics'

type Ask<T> = (user: User) => Promise<T | undefined>

/** A figure stays until a later request has been answered; another user starts without it. */
export function useFigure<T>(user: Ref<User | undefined>, ask: Ask<T>) {
  const value = shallowRef<T>()
  const isMissing = shallowRef(false)
  // The number of the latest request; shown is the highest turn whose answer may no longer be
  // overwritten by an older one.
  let asked = 0
  let shown = 0

  watch(
    () => user.value?.utoken,
    () => {
      // Outdates all requests still under way for the former user. The watcher has to be
      // synchronous: if it ran after a load for the new user, that load's turn would be outdated
      // too.
      shown = asked
      value.value = undefined
    },
    { flush: 'sync' },
  )

  async function load() {
    if (!user.value) return
    const turn = ++asked
    const answer = await ask(user.value)
    if (turn > shown && answer !== undefined) {
      shown = turn
      value.value = answer
    }
    // Judged by the value and not by the answer: a failed reload leaves an older figure in place,
    // which is then not missing.
    isMissing.value = value.value === undefined
  }
  return reactive({
    value,
    /** It was asked for, and could not be learned. */
    isMissing,
    load,
  })
}
export type Figure<T> = ReturnType<typeof useFigure<T>>

/**
 * Other user types get undefined without a request being sent.
 */
const forBuyers =
  <T>(ask: (uid: number) => Promise<T | undefined>): Ask<T> =>
  async ({ userType, uid }) =>
    userType === buyer ? ask(uid) : undefined

async function getOrderQuantity({ userType }: User) {
  const reply = await apiaxios<{ sum_count?: Record<string, number> }>({
    url: '/order/getOrderQuantity',
    data: orderScope(userType === buyer ? 'buyer' : 'shop', {}),
  })
  return reply.ok ? reply.data.sum_count : undefined
}

async function getInviteCount(user_id: number) {
  const reply = await askMarket<{ total?: number }>('getuserinvitecount', { user_id }, 'GET', {
    refused: '请求失败',
    failed: '请求失败',
  })
  // Capped at 99; a reply without a total counts as 0, while a failed one stays unknown.
  return reply.ok ? Math.min(99, reply.data.total ?? 0) : undefined
}

async function hasChain(user_id: number) {
  // One row is enough, as only the presence of an entry matters.
  const reply = await askMarket<{ list?: unknown[] }>(
    'getuserchainlist',
    { user_id, rows: 1, page: 1 },
    'POST',
  )
  return reply.ok ? Boolean(reply.data.list?.length) : undefined
}

/** All that the page tells of its user in numbers. None of them waits for another. */
export function useFigures(user: Ref<User | undefined>) {
  const figures = {
    orders: useFigure(user, getOrderQuantity),
    points: useFigure(user, forBuyers(getUserStatistics)),
    team: useFigure(user, forBuyers(getChainUserSumCashBack)),
    invited: useFigure(user, forBuyers(getInviteCount)),
    hasChain: useFigure(user, forBuyers(hasChain)),
  }
  return { ...figures, load: () => Promise.all(Object.values(figures).map(({ load }) => load())) }
}
