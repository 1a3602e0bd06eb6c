/*
 * Lets buyers follow shops and leave them, and lists the follows from either side. One row of
 * `store.follows` ties a buyer to a shop; `followedBy` joins such rows with the shops and `fansOf`
 * with the buyers, and both give the same `Follow` shape with the other party in `pid`. The list
 * route first settles which side is asking and then picks one of the two.
 */
import type { FastifyInstance } from 'fastify'
import { role } from '../../../../src/common/roles'
import { buyer } from '../../../../src/common/session'
import type { Follow } from '../../../../src/features/shop/follows'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { sideOf } from '../../../speaker'
import { list, type ListRules } from '../../../store'

/**
 * Both bounds are inclusive and given as milliseconds in text. A missing or unreadable time
 * becomes NaN, which fails either comparison, so such a row drops out once a bound is set.
 */
const since = (time: unknown, wanted: string) => new Date(time as string).getTime() >= number(wanted)
const until = (time: unknown, wanted: string) => new Date(time as string).getTime() <= number(wanted)

/**
 * `name` belongs to the shops that a buyer follows, `nickname` and `created_at` to the fans of a
 * shop; `focus_time` is on both.
 */
const followRules: ListRules<Follow> = {
  filters: {
    name: ({ name }, wanted) => name!.includes(wanted),
    nickname: ({ nickname }, wanted) => nickname!.includes(wanted),
    startDateFocus: ({ focus_time }, wanted) => since(focus_time, wanted),
    endDateFocus: ({ focus_time }, wanted) => until(focus_time, wanted),
    startDateCreate: ({ created_at }, wanted) => since(created_at, wanted),
    endDateCreate: ({ created_at }, wanted) => until(created_at, wanted),
  },
}

/** Who follows which shop, as both sides see it. */
export function follows(app: FastifyInstance, { store, sessions, speaker, now }: Mall) {
  const find = (user: number, shop: unknown) =>
    store.follows.all().find(({ user_id, shop_id }) => user_id === user && shop_id === number(shop))
  const newestFirst = () => store.follows.all().sort((a, b) => b.focus_time - a.focus_time)

  function followedBy(user: number): Follow[] {
    const own = newestFirst().filter(({ user_id }) => user_id === user)
    // A shop that is no longer found keeps its row with an empty name, so the name filter still
    // has a string to search.
    return own.map(({ shop_id, focus_time }) => {
      const shop = store.shops.find(shop_id)
      return { pid: shop_id, name: shop?.name ?? '', head_img: shop?.head_img, focus_time }
    })
  }

  function fansOf(shop: number): Follow[] {
    const own = newestFirst().filter(({ shop_id }) => shop_id === shop)
    return own.map(({ user_id, focus_time }) => {
      const user = store.buyers.find(user_id)
      return {
        pid: user_id,
        nickname: user?.nickname ?? '',
        avatar: user?.avatar,
        created_at: user?.CreatedAt,
        focus_time,
      }
    })
  }

  app.get('/user/getFocusOrFansList', async request => {
    const input = inputOf(request)
    const asking = speaker(request)
    const side = sideOf(asking, { buyer: number(input.user_id), shop: number(input.shop_id) })
    if (!side) throw new Refusal('没有权限')
    // The rows are chosen by the speaker's own id or shop, not by the ids in the request.
    return list(side === 'buyer' ? followedBy(asking.id) : fansOf(asking.shop), input, followRules)
  })

  app.get('/user/getFocusOrFansCount', async request => ({
    total: fansOf(number(inputOf(request).shop_id)).length,
  }))

  app.post('/user/findcollection', async request => {
    const input = inputOf(request)
    const { id } = sessions.own(request, buyer, input.user_id)
    return { look: Boolean(find(id, input.shop_id)) }
  })

  app.post('/user/insertCollect', async request => {
    const input = inputOf(request)
    const { id } = sessions.own(request, buyer, input.user_id)
    const shop = store.shops.find(input.shop_id)
    if (!shop) throw new Refusal('店铺不存在')
    // Following again changes nothing: the first `focus_time` stays, and there is at most one row
    // for a buyer and a shop. The time is in milliseconds, unlike the seconds of reviews.
    if (!find(id, shop.ID)) store.follows.create({ user_id: id, shop_id: shop.ID, focus_time: now() })
    return {}
  })

  /** Either side may end it; what has ended already is no fault. */
  app.post('/user/updataCollect', async request => {
    const input = inputOf(request)
    // The buyer is taken from the request and not from the session, because the shop may be the
    // one asking, to part with a fan.
    const user = number(input.user_id)
    const sides = { buyer: user, shop: number(input.shop_id), role: role.shop }
    if (!sideOf(speaker(request), sides)) throw new Refusal('没有权限')
    store.follows.delete(find(user, input.shop_id)?.ID)
    return {}
  })
}
