/*
 * Reads a stored chain, turns it into what the form edits, and stores the form again. Storing goes
 * in a fixed order: the chain first, because the rest carries its ID, then cashback and identities
 * side by side, and the application last. The target is shared state: its ID and its bound goods
 * are updated as requests succeed, so that submitting again with the same target continues from
 * there. `storeSetup` answers with a text for the user, an empty string where it stops without
 * one, or undefined when it is through.
 */
import { askMarket } from '@/common/market'
import { linksOf, type Photo } from '@/common/photos'
import { apiaxios, apiaxios2, type Reply } from '@/common/request'
import type { Parameters } from '@/runtime/address'
import { stayingHere } from '@/runtime/stack'
import { settings } from '@/store/settings'
import {
  type BoundGoods,
  draftOf,
  fittingGoods,
  type IdentityDraft,
  identityFields,
  newIdentity,
  releasedGoods,
} from './identities'
import { storeOffer } from './offers'
import { findChain, releaseGoods } from './requests'
import type { Parts } from './useParts'
import {
  type ChainCashback,
  type ChainIdentity,
  type ChainRecord,
  type ChainReview,
  chainStatus,
  daysOfWindow,
  identityVersion,
  type ShopChain,
  versionRules,
  windowOfDays,
} from './records'

/** A chain as its shop sets it up. */
export interface TypedSetup {
  name: string
  icon: Photo[]
  cover: Photo[]
  explain: string
  doorsill: number
  /**
   * 0 or 1, like the two rules below: `toTyped` makes numbers of the stored booleans, and
   * `storeSetup` makes booleans of them again.
   */
  is_open: number
  multiplier: string
  activity_multiplier: string
  /** The first and the last day of an activity. */
  days: [from: string, to: string]
  is_tightening: number
  is_for_oneself: number
  identities: IdentityDraft[]
}

/** All that is stored of a chain. */
export interface StoredSetup {
  chain: ChainRecord
  /** Absent as long as the shop has not applied. */
  review?: ChainReview
  cashback?: ChainCashback
  identities: ChainIdentity[]
  bound: BoundGoods[]
}

/**
 * Fails unless all parts came, since saving would overwrite a missing part with blanks. Other shops' chains are read
 * without the parts that only their own shop sees.
 */
export async function loadSetup(ID: number, shop: number): Promise<Reply<StoredSetup | undefined>> {
  const found = await findChain(ID)
  if (!found.ok) return found
  const chain = found.data
  // A chain that does not exist is no failure: the reply is ok and has no data.
  if (!chain) return { ok: true, data: undefined }
  if (chain.shop_id !== shop) return { ok: true, data: { chain, identities: [], bound: [] } }
  const [review, cashback, members] = await Promise.all([
    apiaxios2<{ list?: ChainReview }>({
      url: `${settings.aggregatedlinkServiceAddress}/user/findchain`,
      method: 'POST',
      data: { shop_id: chain.shop_id, chain_id: ID },
      hideToast: true,
    }),
    askMarket<{ readvert?: ChainCashback }>('findChainCashback', { chain_id: ID }),
    askMarket<{ list?: ChainIdentity[] | null; list1?: BoundGoods[] | null }>('getChainUserIdentityList', {
      chain_id: ID,
    }),
  ])
  // If several requests fail, the caller gets the first failed reply in this order.
  if (!review.ok) return review
  if (!cashback.ok) return cashback
  if (!members.ok) return members
  // A review without an ID counts as no application, and lists that come as null become empty.
  return {
    ok: true,
    data: {
      chain,
      review: review.data.list?.ID ? review.data.list : undefined,
      cashback: cashback.data.readvert,
      identities: members.data.list ?? [],
      bound: members.data.list1 ?? [],
    },
  }
}

/**
 * Fills gaps with values that the form can start from: a missing or zero doorsill or multiple
 * becomes 1, and a chain without identities gets one new draft.
 */
export function toTyped({ chain, cashback, identities, bound }: StoredSetup): TypedSetup {
  // Limits of 2024-02-29T16:00:00Z and 2024-03-05T15:59:59Z give 2024-03-01 and 2024-03-05.
  // Without an activity both days are blank, and `storeSetup` then sends no limits.
  const [from, to] = (cashback && daysOfWindow(cashback)) ?? ['', '']
  const drafts = identities.map(identity => draftOf(identity, bound))
  return {
    name: chain.name,
    icon: chain.icon ? [chain.icon] : [],
    cover: chain.cover ? [chain.cover] : [],
    explain: chain.explain,
    doorsill: Number(chain.doorsill) || 1,
    is_open: Number(chain.is_open),
    multiplier: String(cashback?.multiplier || 1),
    activity_multiplier: String(cashback?.activity_multiplier || 1),
    days: [from, to],
    is_tightening: Number(chain.is_tightening),
    is_for_oneself: Number(chain.is_for_oneself),
    identities: drafts.length ? drafts : [newIdentity([])],
  }
}

/** Whether a chain waits for its shop to apply. */
export const isUnfiled = (review?: Pick<ChainReview, 'status'>) =>
  !review || review.status === chainStatus.none

/** Of the chain that is set up here; a new one gets its ID on the way. */
export interface Target {
  ID?: number
  version: number
  shop: { ID: number; name: string }
  review?: ChainReview
  /** Goods that are bound to identities now. */
  bound: BoundGoods[]
}

/** A shop has one chain of each version. One that was made but never applied for is used again. */
async function takeUp(target: Target) {
  const reply = await askMarket<{ list?: ShopChain[] | null }>(
    'getshopchain',
    { shop_id: target.shop.ID },
    'POST',
    { refused: '检查是否有重复申请失败', failed: '检查是否有重复申请出错' },
  )
  // The request brings its own texts for a refusal and a failure, so no message is added here.
  if (!reply.ok) return { ok: false, msg: '' }
  const same = reply.data.list?.find(({ version_id }) => Number(version_id) === target.version)
  // For version 2, an entry with `apply_status` 0 is taken up again, while one with 1 or more
  // stops the shop here.
  if (same && same.apply_status !== chainStatus.none) return { ok: false, msg: '不能重复申请链' }
  // Stays undefined when the shop has no chain of this version, which makes the later request an
  // insertion.
  target.ID = same?.chain_id
  return { ok: true, msg: '' }
}

/** Stores a chain with all that belongs to it, and applies for it last: the operator never sees half of one. */
export async function storeSetup(
  parts: Parts,
  target: Target,
  typed: TypedSetup,
): Promise<string | undefined> {
  const { store } = parts
  const { version, shop, review } = target
  const isHere = stayingHere()
  // Once a first attempt has inserted the chain, the target has its ID and a second attempt skips
  // this check. Otherwise that attempt would have to look up its own chain again.
  if (!target.ID) {
    const { ok, msg } = await takeUp(target)
    // Nothing has been stored yet, so stopping here leaves no half-made chain. The message is
    // empty when only `isHere` says no.
    if (!ok || !isHere()) return msg
  }
  // The links are picked by place below, the first as icon and the second as cover, so
  // `typed.icon` must hold exactly one photo.
  const links = await linksOf([...typed.icon, ...typed.cover])
  if (!links) return ''
  // Only version 3 takes the typed rules. Version 1 always gets `is_tightening` false and versions
  // 2 and 4 get true, whatever the form holds.
  const rules = versionRules(version) ?? {
    is_open: Boolean(typed.is_open),
    is_tightening: Boolean(typed.is_tightening),
    is_for_oneself: Boolean(typed.is_for_oneself),
  }
  // The chain's ID is left out and added when the request is sent, since a new chain only learns
  // it from the reply.
  const record = {
    name: typed.name.trim(),
    icon: links[0],
    cover: links[1],
    explain: typed.explain.trim(),
    doorsill: typed.doorsill,
    version_id: version,
    shop_id: shop.ID,
    shop_name: shop.name,
    ...rules,
  }
  const done = await parts.save(async () => {
    const isStored = await store('chain', '供应链信息', record, async fields => {
      const path = target.ID ? 'updatachain' : 'insertchain'
      const reply = await askMarket<{ list?: number }>(path, { ...fields, ID: target.ID }, 'POST')
      // Only an insertion sets the ID, as `??=` keeps one that is there. From then on a repeated
      // submission updates this chain instead of inserting a second one.
      if (reply.ok) target.ID ??= Number(reply.data.list)
      return reply
    })
    // Cashback and identities need the chain's ID, so nothing more is sent if the chain itself was
    // not stored.
    if (!isStored) return
    const ID = target.ID!
    // Dates in the form YYYY-MM-DD can be compared as strings. 2024-03-01 to 2024-03-05 is sent as
    // 2024-02-29 16:00:00 to 2024-03-05 15:59:59; a blank first day or a reversed pair adds no
    // limits.
    const [from, to] = typed.days
    await Promise.all([
      store(
        'cashback',
        '返现额度',
        {
          chain_id: ID,
          multiplier: Number(typed.multiplier),
          activity_multiplier: Number(typed.activity_multiplier),
          user_id: shop.ID,
          // Hidden fields keep what was typed, and nobody has checked it.
          ...(from && from <= to && windowOfDays(from, to)),
        },
        fields =>
          apiaxios({
            url: '/chain_cashback/createChainCashback',
            method: 'POST',
            data: JSON.stringify(fields),
            hideToast: true,
          }),
      ),
      version === identityVersion && storeIdentities(parts, { ...target, ID }, typed.identities),
    ])
  })
  // Returning here keeps the application back until all parts are stored.
  if (!done) return '部分内容未保存，请再次提交'

  // A chain whose application is waiting or approved, for instance, is done once its changes are
  // stored. Only one that was never applied for, or was refused, goes on. `review` exists in the
  // second test because `isUnfiled` is true without it.
  if (!isUnfiled(review) && review!.status !== chainStatus.refused) return
  // A refused application is updated under its own ID and keeps its reason and shop name, with the
  // current rules added; without a review a new one is created. Either way the status becomes
  // waiting.
  const filed = await parts.save(() => {
    const application = {
      shop_id: shop.ID,
      chain_id: target.ID,
      status: chainStatus.waiting,
      money: 0,
      try_time: '',
      expiration: '',
      version,
      ...(review && { id: review.ID, reason: review.reason, shop_name: review.shop_name, ...rules }),
    }
    return store('application', '开通申请', application, fields =>
      askMarket(review ? 'updateenlighten' : 'createenlighten', fields, 'POST'),
    )
  })
  return filed ? undefined : '开通申请未提交，请再次提交'
}

/**
 * Reduces the reply to the new identity's ID, which `storeIdentities` keeps in the draft; a failed
 * reply is passed on as it is.
 */
async function createIdentity(fields: Parameters, fingerprint: string): Promise<Reply<number>> {
  const texts = { hideToast: true, fingerprint }
  const reply = await askMarket<{ id?: number }>('createChainUserIdentity', fields, 'POST', texts)
  return reply.ok ? { ...reply, data: Number(reply.data.id) } : reply
}

/**
 * The target is a copy made by `storeSetup`, but `bound` is still the same array. It must be
 * changed in place, or the next attempt would not know which goods were released or bound.
 */
async function storeIdentities(parts: Parts, target: Target & { ID: number }, drafts: IdentityDraft[]) {
  const { store } = parts
  // An item can belong to one identity only, so old bindings are removed before new ones are made.
  await Promise.all(
    releasedGoods(target.bound, drafts).map(row =>
      store(`special ${row.goods_id}`, `移除指定商品 ${row.name ?? ''}`, {}, async () => {
        const reply = await releaseGoods(row.goods_id)
        // The row goes only after its release has succeeded, so a failed one is still listed for
        // the next attempt. Its position is looked up at this moment because releases running
        // beside it shift the others.
        if (reply.ok) target.bound.splice(target.bound.indexOf(row), 1)
        return reply
      }),
    ),
  )
  await Promise.all(
    drafts.map(async draft => {
      const fields = identityFields(draft, target.ID)
      const isStored = await store(`identity ${draft.key}`, `成员角色 ${draft.name}`, fields, async () => {
        const reply = await draft.store(
          JSON.stringify(fields),
          fingerprint => createIdentity(fields, fingerprint),
          ID => askMarket('updateChainUserIdentity', { ...fields, ID }, 'PUT'),
        )
        // The bindings below need this ID, for a new identity as well as for one that existed.
        if (reply.ok) draft.ID = reply.data
        return reply
      })
      // Without a stored identity there is nothing to bind goods to, so its goods are left for the
      // next attempt; the other drafts go on.
      if (!isStored) return
      const chain = { ID: target.ID, version_id: target.version, shop_id: target.shop.ID }
      await Promise.all(
        fittingGoods(draft).map(async ({ goods, offer }) => {
          // Goods that come without an offer are only bound, and their commissions are not sent.
          if (offer) await storeOffer(parts, offer, chain)
          // Both IDs must match: a row for the same goods under another identity does not count as
          // bound.
          const isBound = target.bound.some(
            row => row.chain_identity_id === draft.ID && row.goods_id === goods.ID,
          )
          if (isBound) return
          const binding = { goods_id: goods.ID, chain_identity_id: draft.ID! }
          await store(`special ${goods.ID}`, `指定商品 ${goods.name}`, binding, async () => {
            const reply = await askMarket('createSpecialGoods', binding, 'POST')
            // Recorded at once, so that if another part fails, the next attempt finds this pair
            // and does not create it twice.
            if (reply.ok) target.bound.push(binding)
            return reply
          })
        }),
      )
    }),
  )
}
