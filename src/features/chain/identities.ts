/*
 * Turns stored chain identities into drafts that a form can edit, and drafts back into the fields
 * to be stored. `draftOf` or `newIdentity` makes a draft, `identityFault` tells what is wrong with
 * it, and `identityFields` then builds the record. Bindings of goods are kept apart from that
 * record: `fittingGoods` gives those that a draft needs, and `releasedGoods` compares them with
 * the stored ones.
 */
import { newDraft } from '@/common/form/useDraft'
import { cents, yuan } from '@/common/money'
import type { GoodsRecord } from '@/features/goods/records'
import type { Offer, OfferedGoods } from './offers'
import type { ChainIdentity, SpecialGoods } from './records'

export const byGoods = 1
export const byTurnover = 2

/** Goods that qualify their buyer for an identity. */
export interface FittingGoods {
  goods: OfferedGoods
  binding?: Offer['binding']
  /** What its specifications pay, once somebody has set that here. */
  offer?: Offer
}

/** An identity as a shop edits it. */
export interface IdentityDraft {
  /** Tells identities apart until they have an ID. */
  key: string
  ID?: number
  /** Makes its record, or changes it. */
  store: ReturnType<typeof newDraft<number>>
  name: string
  level: number
  oneIsEnough: 0 | 1
  /** `byGoods`, `byTurnover`, or both. */
  thresholds: number[]
  /**
   * May still hold goods while `byGoods` is not among the thresholds; `fittingGoods` takes that
   * into account.
   */
  goods: FittingGoods[]
  /** In yuan, as it is typed. */
  turnover: string
  proportion: string
  flag: 0 | 1
  isOfSales: 0 | 1
}

export type BoundGoods = Omit<SpecialGoods, 'ID'> &
  Partial<Pick<GoodsRecord, 'name' | 'GoodsBannerImgs'>> & {
    market_price?: number
    chain_goods_id?: number
    chain_goods_status?: number
  }

export function newIdentity(others: IdentityDraft[]): IdentityDraft {
  // One above the highest level, so gaps are not filled: levels 1 and 3 lead to 4. The 0 makes the
  // first identity level 1, as `Math.max` of nothing would be -Infinity.
  const level = Math.max(0, ...others.map(identity => identity.level)) + 1
  return {
    key: `new ${level}`,
    store: newDraft(),
    name: '',
    level,
    oneIsEnough: 0,
    thresholds: [byGoods],
    goods: [],
    turnover: '',
    proportion: '0',
    flag: 1,
    isOfSales: 1,
  }
}

/**
 * The record has no field for the kinds of threshold, so they are derived: bound goods mean
 * `byGoods`, a turnover above 0 means `byTurnover`. With neither, the list is empty.
 */
export function draftOf(identity: ChainIdentity, bound: BoundGoods[]): IdentityDraft {
  const goods = bound.filter(({ chain_identity_id }) => chain_identity_id === identity.ID)
  return {
    key: String(identity.ID),
    ID: identity.ID,
    store: newDraft(identity.ID),
    name: identity.identity_name,
    level: Number(identity.identity_type),
    oneIsEnough: identity.doorsill_type ? 1 : 0,
    thresholds: [...(goods.length ? [byGoods] : []), ...(identity.team_total > 0 ? [byTurnover] : [])],
    goods: goods.map(({ goods_id, name = '', GoodsBannerImgs, market_price = 0, ...row }) => ({
      goods: { ID: goods_id, name, GoodsBannerImgs, marketPrice: market_price },
      binding: row.chain_goods_id
        ? { ID: row.chain_goods_id, status: Number(row.chain_goods_status) }
        : undefined,
    })),
    turnover: identity.team_total > 0 ? yuan(identity.team_total) : '',
    proportion: String(identity.proportion ?? 0),
    flag: Number(identity.flag) ? 1 : 0,
    isOfSales: identity.is_use ? 1 : 0,
  }
}

/**
 * In cents, which is 99,999,999.99 yuan.
 */
const highestTurnover = 99_999_999_99
const highestProportion = 25

/**
 * Takes digits alone, so '1.5', '-1' and an empty text give undefined, as does '26'. A valid '0'
 * gives 0, so callers must compare with undefined and not test for truth.
 */
const proportionOf = ({ proportion }: IdentityDraft) =>
  /^\d+$/.test(proportion) && Number(proportion) <= highestProportion ? Number(proportion) : undefined

/**
 * Answers the first fault found, or undefined when the draft can be stored.
 */
export function identityFault(draft: IdentityDraft) {
  const { name, thresholds, goods, turnover, isOfSales } = draft
  if (!name.trim()) return '成员角色名称不可为空'
  if (thresholds.includes(byGoods) && !goods.length) return '请选择成员角色需购买的指定商品'
  if (thresholds.includes(byTurnover)) {
    // An empty field is read as 0, so that the buyer's shop is asked to fill it in and not told
    // that its format is wrong.
    const amount = cents(turnover || '0')
    if (amount === undefined || amount > highestTurnover) return '成员角色团队业绩格式不正确'
    if (!amount) return '请填写成员角色达成团队营业额'
  }
  if (isOfSales && proportionOf(draft) === undefined) return `成员角色返利应为0到${highestProportion}的整数`
}

/**
 * Expects a draft that `identityFault` has passed. What was typed but does not count is stored as
 * 0: the turnover without its threshold, and a proportion that is not valid, which passes when
 * `isOfSales` is 0.
 */
export const identityFields = (draft: IdentityDraft, chain_id: number) => ({
  chain_id,
  identity_name: draft.name.trim(),
  identity_type: draft.level,
  doorsill_type: Boolean(draft.oneIsEnough),
  proportion: proportionOf(draft) ?? 0,
  flag: draft.flag,
  is_use: Boolean(draft.isOfSales),
  team_total: draft.thresholds.includes(byTurnover) ? cents(draft.turnover) : 0,
})

/** The goods that qualify for an identity; none when it does not use goods as a threshold. */
export const fittingGoods = ({ thresholds, goods }: IdentityDraft) =>
  thresholds.includes(byGoods) ? goods : []

/** The stored bindings that no identity has any more. */
export const releasedGoods = (bound: BoundGoods[], drafts: IdentityDraft[]) =>
  bound.filter(
    ({ chain_identity_id, goods_id }) =>
      !drafts.some(
        draft =>
          draft.ID === chain_identity_id && fittingGoods(draft).some(({ goods }) => goods.ID === goods_id),
      ),
  )
