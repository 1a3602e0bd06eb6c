/*
 * Loads a shop's application to make coupons and lets the shop apply, or apply again after a
 * refusal. Both requests go through `send`, which runs them inside `once` and then hands the
 * outcome to the stored record, from which the state shown is computed.
 */
import { computed, reactive } from 'vue'
import { askCoupons } from '@/common/market'
import { useOnce } from '@/common/useOnce'
import { useRecord } from '@/common/useRecord'
import { signedIn } from '@/common/session'
import { onShow } from '@/runtime/page'
import type { CouponApplication } from './records'

const texts = { done: '已提交', refused: (msg: string) => msg || '提交失败', failed: '提交出错，请重试' }

/** Whether a shop may make coupons: the operator decides once it has applied. */
export function useCouponFeature() {
  const { isBusy, once } = useOnce()
  // Needs a signed-in user when the feature is set up; the shop is not read again later.
  const shop_id = signedIn()!.shopID
  const stored = useRecord(async () => {
    const reply = await askCoupons<{ list?: CouponApplication[] }>('getCouponExamineList', { shop_id })
    // The wrapping object tells a shop without an application (`latest` undefined, yet known) from
    // an answer that is still to come.
    return reply.ok ? { ...reply, data: { latest: reply.data.list?.[0] } } : reply
  })
  const application = computed(() => stored.value?.latest)
  onShow(stored.renew)

  const send = (path: string, query: object, method: string, idempotent?: boolean) =>
    once(async () => {
      const reply = await askCoupons(path, { shop_id, ...query }, method, { ...texts, idempotent })
      await stored.follow(reply.ok)
    })

  return reactive({
    list: stored.list,
    isKnown: computed(() => Boolean(stored.value)),
    isApproved: computed(() => application.value?.status === 1),
    application,
    isBusy,
    apply: () => send('createCouponExamine', {}, 'POST'),
    // One that was refused once more is no repeat of the one before.
    applyAgain: () =>
      send('updateCouponExamine', { ID: application.value!.ID, status: 0, reason: '' }, 'PUT', true),
  })
}
