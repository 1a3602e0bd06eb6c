/*
 * Leads a page from finding a video through its countdown to the request that signs the day, with
 * `state` telling how far it is. Loading starts two things at once: the search for the video and
 * the read of the entitlement, which `collect` needs later. The countdown reaches `sign` by
 * itself, and the page can also call `find`, `replay` and `sign`.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { askPoints } from '@/common/market'
import { withReason } from '@/common/request'
import { signedIn } from '@/common/session'
import { useOnce } from '@/common/useOnce'
import { isWebAddress } from '@/runtime/address'
import { onLoad, usePage, useTimers } from '@/runtime/page'
import type { Entitlement } from '../records'
import { findGiftVideo, findShopAdvert, type Watch } from './adverts'
import { futureTime, isDays, paidLast } from './days'

/** The way to the points of a day: a video for some seconds, then the mall's word that they are paid. */
export function useSigning() {
  const page = usePage()
  const { shopID, orderID, signID, signIntegralNumber, integral_id, isNewUserSignAct } = page.query
  const isGift = isNewUserSignAct === '1'
  const { every } = useTimers()

  const state = ref<'finding' | 'none' | 'lost' | 'watching' | 'signing' | 'signed' | 'failed'>('finding')
  const watch = shallowRef<Watch>()
  const secondsLeft = ref(0)
  /** One sign for each day of these points, or one of the special answers of days.ts. */
  const days = ref('')
  // Starts with the day's share from the address, or 0 if that is no number; `collect` corrects it
  // when the last day pays less.
  const paid = ref(Number(signIntegralNumber) || 0)

  async function getEntitlement() {
    const reply = await askPoints<{ reintegral?: Entitlement }>('findIntegralSign', { ID: signID })
    return reply.ok ? reply.data.reintegral : undefined
  }
  /** Read once, while the video plays: its numbers don't change. */
  let entitlement: ReturnType<typeof getEntitlement>

  async function find() {
    state.value = 'finding'
    const found = await (isGift ? findGiftVideo() : findShopAdvert(Number(shopID), Number(orderID)))
    if (!found.ok || !found.data || !isWebAddress(found.data.video_url)) {
      // An answer without a usable video, or a refusal, means there is none; any other failure
      // counts as lost.
      state.value = found.ok || found.why === 'refused' ? 'none' : 'lost'
      return
    }
    watch.value = found.data
    replay()
  }

  function replay() {
    secondsLeft.value = watch.value!.watch_time
    state.value = 'watching'
    // With 0 seconds to watch, signing starts at once instead of at the next tick.
    if (!secondsLeft.value) sign()
  }

  // The time counts only while the page is in sight.
  every(1000, () => {
    // The test of `state` also ends the countdown, since `collect` leaves 'watching' before it
    // waits for its answer.
    if (state.value !== 'watching' || !page.visible || document.hidden) return
    secondsLeft.value--
    if (secondsLeft.value <= 0) sign()
  })

  const ask = () =>
    askPoints<{ reintegral?: string }>(
      'updateSignDate',
      {
        user_id: signedIn()?.uid,
        order_id: orderID,
        IsSign: true,
        shop_id: shopID,
        integral_id,
        sign_integral_number: signIntegralNumber,
      },
      'PUT',
      { refused: withReason('签到失败'), failed: '' },
    )

  async function collect() {
    state.value = 'signing'
    const reply = await ask()
    if (!reply.ok) {
      state.value = 'failed'
      return
    }
    const record = reply.data.reintegral ?? ''
    // The early read gives undefined when it failed, so it is tried once more here.
    const terms = (await entitlement) ?? (await getEntitlement())
    days.value = record
    // A special answer stays in `days` as it came, since filling it up would make it look like
    // signed days. Otherwise 25 points at 10 a day with the record "111" have paid 5 last.
    if (terms && isDays(record)) {
      const { sign_number, sign_integral_number } = terms
      days.value = futureTime(sign_number, sign_integral_number, record)
      paid.value = paidLast(sign_number, sign_integral_number, record)
    }
    state.value = 'signed'
  }
  const { once } = useOnce()
  const sign = () => once(collect)

  onLoad(() => {
    entitlement = getEntitlement()
    find()
  })

  return reactive({
    state,
    watch,
    secondsLeft,
    days,
    paid,
    isGift,
    isWatching: computed(() => state.value === 'watching'),
    find,
    sign,
    replay,
  })
}
