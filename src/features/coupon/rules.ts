import { dateformat } from '@/common/dates'
import { shareLink } from '@/features/sharing/links'
import type { Parameters } from '@/runtime/address'
import {
  byInvitation,
  type CouponRecord,
  type CouponTerms,
  expanding,
  type Progress,
  published,
} from './records'

/** Coupons name amounts as short as they can: 12.5, 100. */
export const shortYuan = (cents: number) => String(cents / 100)

/** What a coupon takes off now, for its holder or for who would claim it. */
export const worthOf = ({
  use_type,
  denomination,
  mix_denomination = 0,
  expanded_amount = mix_denomination,
}: Pick<CouponTerms, 'use_type' | 'denomination'> &
  Partial<Pick<CouponTerms, 'mix_denomination'> & Progress>) =>
  use_type === expanding ? expanded_amount : denomination

/** How many new users a coupon still waits for. */
export const friendsMissing = ({
  use_type,
  activation_number,
  activate_number = 0,
}: Pick<CouponTerms, 'use_type' | 'activation_number'> & Partial<Progress>) =>
  use_type === byInvitation ? Math.max(0, activation_number - activate_number) : 0

export const isExpired = ({ dead_line }: Pick<CouponTerms, 'dead_line'>, now = Date.now()) =>
  Date.parse(dead_line) < now

/** The last day of a coupon. */
export const lastDay = ({ dead_line }: Pick<CouponTerms, 'dead_line'>) =>
  dead_line ? dateformat(dead_line, 'yyyy/MM/dd') : ''

/** A coupon ends with its last day by the clock of China. */
export const endOfDay = (day: string) => `${day}T15:59:59.000Z`

/** How much of an issue is claimed, in percent. */
export const claimedShare = ({ number, remaining }: Pick<CouponRecord, 'number' | 'remaining'>) =>
  number ? 100 - Math.round((remaining / number) * 100) : 100

export const cardText = (card_type: number) => ['红包', '活动卡'][card_type] ?? '优惠券'
export const purposeText = (use_type: number) => ['普通', '邀请激活'][use_type] ?? '膨胀分享'

/** How a coupon stands, as its shop reads it. */
export function shopState(coupon: Pick<CouponRecord, 'examine_status' | 'dead_line'>, now?: number) {
  if (coupon.examine_status === 0) return { text: '待审核', colour: '#0a66c2' }
  if (coupon.examine_status !== published) return { text: '未通过审核', colour: 'var(--accent)' }
  return isExpired(coupon, now)
    ? { text: '已过期', colour: 'var(--ink-faint)' }
    : { text: '已上架', colour: 'var(--good)' }
}

type Faults = { [K in keyof CouponTerms]?: string }

/** What keeps a coupon from being published, by its fields. The shop's form and the mall hold to the same. */
export function couponFaults(terms: CouponTerms, now = Date.now()): Faults {
  const { money_door: door, denomination, mix_denomination: start, expansion_denomination: step } = terms
  const isExpanding = terms.use_type === expanding
  const faults: Faults = {
    coupon_name: terms.coupon_name.trim() ? undefined : '请填写优惠券名称',
    money_door: door > 0 ? undefined : '请填写消费门槛',
    denomination:
      (!(denomination > 0) && '请填写优惠金额') ||
      (denomination > door && '优惠面额不可大于消费门槛') ||
      undefined,
    dead_line:
      (!terms.dead_line && '请选择优惠券结束时间') ||
      // An unreadable day is over as well.
      (!(Date.parse(terms.dead_line) >= now) && '有效截止日期已过，请重新选择') ||
      undefined,
    able_goods_id: terms.able_goods_id ? undefined : '请选择指定商品使用',
    number: terms.number >= 1 ? undefined : '发行数量不能小于1',
    activation_number:
      terms.use_type === byInvitation && !(terms.activation_number >= 1) ? '激活次数不能小于1' : undefined,
    mix_denomination:
      (isExpanding && !(start > 0) && '请填写起始优惠金额') ||
      (isExpanding && start > denomination && '起始优惠金额不得大于最高优惠金额') ||
      undefined,
    expansion_denomination:
      (isExpanding && !(step > 0) && '请填写单次膨胀金额') ||
      (isExpanding && step > door && '单次膨胀金额不可大于消费门槛') ||
      undefined,
  }
  return Object.fromEntries(Object.entries(faults).filter(([, fault]) => fault))
}

/** What the goods page is told for a buyer who comes to use this coupon. */
export const withCoupon = (id: number): Parameters => ({ usecoupon: id })

/** Where a coupon is shown to others. */
export const couponLink = (id: number, parameters: Parameters) =>
  shareLink('/pages/user/coupon/coupondetails', { id, ...parameters })
