/*
 * Finds out whom somebody in a chain may chat with, opens those chats and counts what is unread in
 * them. The one above is looked up once and kept in `above` until the page shows again; both the
 * entries and the count request draw on it. Room ids for opening a group and for finding its count
 * come from the same helpers, so the two cannot drift apart. Taps share one `once`, and after
 * waiting for the server they go on only if the page is still the current one.
 */
import { reactive, shallowRef } from 'vue'
import { askMarket } from '@/common/market'
import { askMessages, asShop, type Party, self } from '@/common/messaging'
import { useAnswer } from '@/common/useAnswer'
import { useOnce } from '@/common/useOnce'
import type { PageOf } from '@/common/usePagedList'
import { buyer, currentUser } from '@/common/session'
import type { ChainMember } from '@/features/chain/members'
import { openChat, roomTypeOf } from '@/features/chat/openChat'
import { assembleRoomId, chainGroup } from '@/features/chat/roomId'
import { selectAndInsertNewChatButNotInConversation } from '@/features/message/useUnreadCount'
import { toast } from '@/runtime/feedback'
import { onShow, open } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import { settings } from '@/store/settings'
import type { Dashboard } from './useDashboard'

/** Whoever stands above a member: somebody with a place of their own, or the shop. */
interface Above {
  party: Party
  /**
   * The `chain_key_id` of that user, or 0 for the shop; it becomes the last part of the group's
   * room id.
   */
  place: number
}

type Texts = { refused: string; failed: string }

const from = 'chainusers'
const asBuyer = (id: number): Party => ({ id, type: buyer, org: 0 })

/** The chats of a chain: with the member above, with those beside, and with one's own team. */
export function useTeamChats(board: Dashboard) {
  const above = shallowRef<Above>()
  const { once } = useOnce()
  // The member above may have left the chain meanwhile.
  onShow(() => (above.value = undefined))

  /** Who stands above a place in the chain. Says nothing without `texts`. */
  async function findFather(ID: number, texts?: Texts): Promise<Above | undefined> {
    type Answer = { list?: { ID?: number; chain_key_id?: number } }
    const reply = await askMarket<Answer>('getChainFatherUser', { ID }, 'GET', texts)
    if (!reply.ok || !board.chain) return
    const { ID: user, chain_key_id = 0 } = reply.data.list ?? {}
    // No `ID` at all counts as a refusal, whereas an `ID` of 0 means that the shop itself stands
    // above.
    if (user === undefined) return void (texts && toast(texts.refused))
    return user
      ? { party: asBuyer(user), place: chain_key_id }
      : { party: asShop(board.chain.shop_id), place: 0 }
  }

  async function findAbove(texts?: Texts) {
    if (!board.isBuyer || !board.own) return
    const found = await findFather(board.place, texts)
    // A search without result stores nothing, so the next tap or count asks again.
    if (found) above.value = found
    return found
  }

  const own = () => self(currentUser()!)
  // A group is named after whoever heads it: with the one above as head it is the group of
  // colleagues, with oneself as head it is one's own team.
  const groupOf = ({ party: { id, type }, place }: Above) =>
    assembleRoomId(chainGroup, id, type, Number(board.chain?.ID), 1, 0, place)
  // A shop heads its team from place 0, the same place that `findFather` gives when the shop
  // stands above.
  const ownGroup = () => groupOf({ party: own(), place: board.isBuyer ? board.place : 0 })
  const roomWith = (party: Party) => {
    const me = own()
    return assembleRoomId(roomTypeOf(me, party), me.id, me.type, me.org, party.id, party.type, party.org)
  }

  function openGroup(roomid: string) {
    if (roomid) open('/pages/msg/chat/chat', { roomid, roomtype: chainGroup, from })
  }

  const talkTo = (party: Party) => openChat(own(), party, { from }, roomTypeOf(own(), party))

  /** A new chat is for direct members only; a tightened chain lists others too. */
  async function talkToMember({ user_id, chain_key_id }: ChainMember) {
    const member = asBuyer(user_id)
    // `has`, not a count above 0: a conversation that is fully read still lets the chat open
    // without asking who stands above.
    const hasConversation = unread.value?.has(roomWith(member))
    if (hasConversation) return talkTo(member)
    const isHere = stayingHere()
    const father = await findFather(chain_key_id, { refused: '获取成员上级失败', failed: '获取成员上级出错' })
    if (!father || !isHere()) return
    const { id, type } = own()
    // The type is compared as well, because a shop and a buyer could carry the same number.
    if (father.party.id === id && father.party.type === type) talkTo(member)
    else toast('该成员不是直属下级，暂不能聊天')
  }

  type Conversation = { channel: string; unread_count: number }
  async function findConversations() {
    const user = currentUser()!
    const { ID: chain_id, shop_id } = board.chain!
    // Both must end before the request is built, as the second fills `above`, which is read below.
    // It gets no texts, so a search without result stays silent; `party` is then undefined and a
    // buyer's request sets `needReqGetChainChatFatherUser`.
    await Promise.all([selectAndInsertNewChatButNotInConversation(user), above.value || findAbove()])
    // Only the rows loaded so far are named; with none, `needReqCheckUserIds` turns false.
    const members = board.members.rows.map(({ user_id }) => user_id)
    const { party, place } = above.value ?? {}
    return askMessages<PageOf<Conversation>>('getChatConversationNewListForChainRelative', {
      data: {
        website: settings.website,
        isOnlyGetAboutChainNextLevel: false,
        chain_id,
        needReqCheckUserIds: members.length > 0,
        waitCheckUserIds: members.join(),
        ...(board.isBuyer
          ? {
              user_id: user.uid,
              chain_key_id: board.place,
              chainShopID: shop_id,
              needReqGetChainChatFatherUser: !party,
            }
          : { shop_id }),
        ...(party && {
          chainChatFatherUserID: party.id,
          chainChatFatherUserType: party.type,
          chainChatFatherUserChainKeyID: place,
        }),
      },
      hideToast: true,
    })
  }
  /** What is unread in the chats of this chain, by their rooms. */
  const unread = useAnswer(
    findConversations,
    ({ list }) => new Map(list?.map(({ channel, unread_count }) => [channel, unread_count])),
  )

  return reactive({
    /** Asks anew what was said meanwhile. */
    count: () => board.chain && unread.renew(),
    // A room that the last answer did not list counts as 0, as does every room before the first
    // answer.
    unreadOf: (member: ChainMember) => unread.value?.get(roomWith(asBuyer(member.user_id))) ?? 0,
    talkTo: (member: ChainMember) => once(() => talkToMember(member)),
    entries: () => {
      const count = (room: string | undefined) => unread.value?.get(room ?? '') ?? 0
      const team = {
        name: board.isBuyer ? '团队' : '我的团队',
        icon: 'friends-o',
        unread: count(ownGroup()),
        // An unknown standing is treated like a team of nobody: the tap shows the message instead
        // of opening a group.
        run: () => (board.standing?.team_count ? openGroup(ownGroup()) : toast('下级成员列表为空')),
      }
      if (!board.isBuyer) return [team]
      // Makes a tap handler that uses the known `above` or else looks it up, this time with
      // messages, since somebody is waiting for the result.
      const whoIsAbove = (then: (found: Above) => void) => () =>
        once(async () => {
          const isHere = stayingHere()
          const found = above.value ?? (await findAbove({ refused: '获取上级失败', failed: '获取上级出错' }))
          if (found && isHere()) then(found)
        })
      return [
        {
          name: '领导',
          icon: 'manager-o',
          unread: count(above.value && roomWith(above.value.party)),
          run: whoIsAbove(({ party }) => talkTo(party)),
        },
        {
          name: '同事',
          icon: 'cluster-o',
          unread: count(above.value && groupOf(above.value)),
          run: whoIsAbove(found => openGroup(groupOf(found))),
        },
        team,
      ]
    },
  })
}
