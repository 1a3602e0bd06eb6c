/*
 * Lets a buyer apply for a place in the page's chain and shows how that application stands.
 * `standing` merges two answers, membership and application, and is renewed when the page shows or
 * is pulled down. A tap first asks for a fresh standing, sends only if that allows it, then renews
 * `standing` and reports from it. If the buyer turns out to be a member, the page loads again.
 */
import { computed, reactive } from 'vue'
import { timeText } from '@/common/dates'
import { askMarket } from '@/common/market'
import { askMessages } from '@/common/messaging'
import type { Reply, RequestOptions } from '@/common/request'
import { requireSignIn } from '@/common/requireSignIn'
import { buyer, signedIn } from '@/common/session'
import { useAnswer } from '@/common/useAnswer'
import { useOnce } from '@/common/useOnce'
import { applicationStatus, type ChainApplication } from '@/features/chain/applications'
import { buildAddress } from '@/runtime/address'
import { dialog, hideToast, toast } from '@/runtime/feedback'
import { onPullDownRefresh, onShow, usePage } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import type { ChainPage } from './useChainPage'

/** How a buyer stands to the chain; without an application there is no `status`. */
interface Standing extends Partial<Pick<ChainApplication, 'ID' | 'status'>> {
  isMember: boolean
}

/** A server may refuse without a word. */
const texts = { refused: (msg: string) => msg || '申请失败' }

const tell = (message: string) => dialog({ title: '提示', message, alert: true })

/** Joining a chain without a purchase: a buyer asks to, and its shop decides. */
export function useApplication(page: ChainPage) {
  const { chainkeyid } = usePage().query
  const user = signedIn()
  const own = { chain_id: page.id, user_id: user?.uid }
  const { isBusy, once } = useOnce()

  async function findStanding(texts?: Partial<RequestOptions>): Promise<Reply<Standing>> {
    const [places, applied] = await Promise.all([
      askMarket<{ ids?: unknown[] }>('getChainUserID', own, 'GET', texts),
      askMarket<{ list?: Pick<ChainApplication, 'ID' | 'status'> }>('getuserapply', own, 'POST', texts),
    ])
    // Only a failure ends the lookup. A refusal of one request keeps the earlier value for its
    // half, so a refused `getChainUserID` leaves `isMember` as it was while the new `status` still
    // gets through.
    if (!places.ok && places.why === 'failed') return places
    if (!applied.ok && applied.why === 'failed') return applied
    // A refusal changes nothing; some servers say so that there is no application yet.
    const { isMember = false, ...application } = standing.value ?? {}
    // A successful answer without a `list` spreads to nothing, which leaves `status` undefined: no
    // application.
    return {
      ok: true,
      data: {
        ...(applied.ok ? applied.data.list : application),
        isMember: places.ok ? Boolean(places.data.ids?.length) : isMember,
      },
    }
  }
  const standing = useAnswer(findStanding, found => found)
  // Guests and other kinds of users ask nothing, so their `standing` stays empty.
  const renew = () => (user?.userType === buyer ? standing.renew() : undefined)
  onShow(renew)
  onPullDownRefresh(renew)

  /** Says itself what goes wrong. */
  async function send({ ID, status }: Standing): Promise<Reply<unknown>> {
    const create_time = timeText(new Date())
    // A refused application is not inserted a second time: the existing one, found by its `ID`,
    // goes back to waiting.
    if (status === applicationStatus.refused)
      return askMarket('updatastatus', { ID, status: applicationStatus.waiting, create_time }, 'POST', texts)

    type Invited = { List?: { sharer?: number; sharer_superior?: number } }
    type Bought = { money?: { Count?: number; Money?: number } }
    const [invited, bought] = await Promise.all([
      // A refusal says that nobody has invited them.
      askMessages<Invited>(buildAddress('findinviteuser', own), { method: 'POST', retry: true, refused: '' }),
      askMarket<Bought>('getuserbuy', { user_i_d: own.user_id, chain_id: own.chain_id }, 'POST', texts),
    ])
    // A refusal goes on with `sharer` 0 and therefore `way` 1; any other failure stops here,
    // before an application could be stored without its inviter.
    if (!invited.ok && invited.why !== 'refused') return invited
    // Here a refusal stops too, because the purchases decide the status below.
    if (!bought.ok) return bought
    const { sharer = 0, sharer_superior = 0 } = (invited.ok && invited.data.List) || {}
    const { Count = 0, Money = 0 } = bought.data.money ?? {}
    const { nickname = '', avatar = '', gender = 0 } = user!.userInfo
    const { shop_id, version_id, doorsill } = page.chain!
    // With a `doorsill` of 3, a `Count` of 3 is accepted at once and 2 has to wait; with 0,
    // somebody who has bought nothing is accepted.
    const application = {
      ...own,
      shop_id,
      status: Count >= doorsill ? applicationStatus.accepted : applicationStatus.waiting,
      nick_name: nickname,
      head_img: avatar,
      sex: gender,
      money: Money,
      way: sharer ? 2 : 1,
      inviter_name: '',
      inviter_id: sharer,
      inviter_father_id: sharer_superior,
      create_time,
      version_id,
    }
    return askMarket('insertchainapply', application, 'POST', texts)
  }

  async function apply() {
    const { waiting, accepted, refused } = applicationStatus
    // Answered from the last known standing, without a request.
    if (standing.value?.status === waiting) return tell('符合加盟条件后自动入链')
    const isHere = stayingHere()
    // Another phone may have applied meanwhile, or an earlier tap whose answer was lost.
    const found = await findStanding({ refused: '' })
    if (!found.ok || !isHere()) return
    const { isMember, status } = found.data
    // Open to those without a status and to those refused; a member may not apply, whatever the
    // status says.
    const mayApply = !isMember && (!status || status === refused)
    const isSent = mayApply && (await send(found.data)).ok
    // Renewed even if nothing was sent or the sending failed, since the checks below read the
    // server's state and not the reply.
    await standing.renew()
    if (!isHere()) return
    if (isSent || standing.value?.status === waiting) {
      // It has arrived, even if its answer has not.
      hideToast()
      // Awaited so that the toast and the reload below follow the dialog; an application accepted
      // at once gets both messages.
      await tell('已提交申请，符合加盟条件后自动审批')
    }
    if (standing.value?.status === accepted) toast('申请已通过')
    if (standing.value?.isMember) page.load()
  }

  return reactive({
    isBusy,
    isWaiting: computed(() => standing.value?.status === applicationStatus.waiting),
    /** Guests are asked who they are first. */
    isOffered: computed(() => {
      // A guest gets the offer, a signed-in user who is no buyer does not.
      if (user?.userType !== buyer) return !user
      // Until the standing is known or lost nothing is offered, so a member does not see the offer
      // flash up.
      const { isKnown, isLost, value } = standing
      return (isKnown || isLost) && !value?.isMember && value?.status !== applicationStatus.barred
    }),
    apply: () => requireSignIn({ query: { chainid: page.id, chainkeyid } }) && once(apply),
  })
}
