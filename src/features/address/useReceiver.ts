import { computed, ref, shallowRef, watch } from 'vue'
import { getStorage, setStorage, signedIn } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { onShow, onUnload, open, usePage } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { type Address, getAddress, usualAddress } from './addresses'

/** What has come of the buyer's way from a page to their addresses. */
interface Choice {
  /** The key of that page. */
  page: string
  /** Nothing while they have only looked there; null once the chosen one is deleted. */
  address?: Address | null
}

declare module '@/common/session' {
  interface SessionRecord {
    /** Stored, since a phone may load a page anew that was out of sight. */
    receivers: Choice[]
  }
}

/** Hardly more pages are open at a time; of some, the phone never tells that they have closed. */
const mostChoices = 20

const choices = () => getStorage('receivers') ?? []
const choiceOf = (page: string) => choices().find(choice => choice.page === page)
const choicesElsewhere = (page: string) => choices().filter(choice => choice.page !== page)

/** Sends the orders of the page with this key to an address. */
export const chooseReceiver = (page: string, address?: Address | null) =>
  setStorage({ receivers: [...choicesElsewhere(page), { page, address }].slice(-mostChoices) })

/**
 * Brings the choice for a page up to what the addresses are now. `gone` takes the place of one that is deleted; else that
 * stays, for its page to tell of it.
 */
export function renewChoice(page: string, addresses: Address[], gone?: null) {
  const chosen = choiceOf(page)?.address
  const current = chosen && (addresses.find(({ ID }) => ID === chosen.ID) ?? gone)
  if (current !== undefined) chooseReceiver(page, current)
}

/** Leads from the page with this key to the buyer's addresses, where they may choose one or correct them. */
export function lookAtAddresses(page: string, shown?: number) {
  if (!choiceOf(page)?.address) chooseReceiver(page)
  open('/pages/user/address/address', { type: 'select', chosen: shown, asker: page })
}

export const addressGone = '收货地址已被删除，请重新选择'

/** How long an order or a payment waits for the addresses, in milliseconds. */
const patience = 5000

/** Where the orders of a page go. What its buyer has chosen from here counts until it closes, and nowhere else. */
export function useReceiver() {
  const { key } = usePage()
  const choice = shallowRef<Choice>()
  const usual = shallowRef<Address>()
  /** The buyer's addresses, once they may have changed them from here. */
  const own = shallowRef<Address[]>([])
  /** Counts what may have changed them. An answer to what was asked before doesn't know of it. */
  let changes = 0
  /** Whether they have been read since. */
  const isKnown = ref(true)
  let hasLooked = false
  /** The last request for them, unless it has failed or an order has waited for it in vain. */
  let asked: ReturnType<typeof read> | undefined

  async function read() {
    const [known, isHere] = [changes, stayingHere()]
    const reply = await getAddress(signedIn()!.uid, { hideToast: true, retry: true })
    if (!reply.ok) asked = undefined
    if (!reply.ok || known !== changes || isKnown.value) return reply
    own.value = reply.data.list ?? []
    usual.value = hasLooked ? usualAddress() : own.value.find(({ ID }) => ID === usual.value?.ID)
    // Who is elsewhere by now reads that theirs is gone when they are back.
    renewChoice(key, own.value, isHere() ? null : undefined)
    const chosen = choice.value?.address
    // Nothing is stored any more for a page that has closed, but its order may be on its way.
    if (chosen) choice.value = { page: key, address: own.value.find(({ ID }) => ID === chosen.ID) ?? null }
    if (chosen && !choice.value?.address && isHere()) toast(addressGone)
    isKnown.value = true
    return reply
  }

  /** Reads the addresses anew. One that is gone leaves its place empty: no other takes it unseen. */
  function renewAddress(looked = false) {
    if (!signedIn()) return
    hasLooked = looked
    changes++
    isKnown.value = false
    asked = read()
  }

  onShow(() => {
    choice.value = choiceOf(key)
    // It may have changed on other pages.
    usual.value = usualAddress()
    if (choice.value) renewAddress(true)
  })
  onUnload(() => choiceOf(key) && setStorage({ receivers: choicesElsewhere(key) }))

  /** Where an order goes: as it was ordered, or to the usual address, unless the buyer has chosen otherwise. */
  function receiverOf(ordered?: Partial<Address>) {
    if (choice.value?.address !== undefined) return choice.value.address ?? undefined
    if (!ordered) return usual.value
    return own.value.find(({ ID }) => ID === ordered.ID) ?? ordered
  }

  /**
   * Waits until the addresses are known as they are now: the caller then sees whether the one that stood on the page at
   * the tap still does. Answers false, and says so, when that takes too long: then nothing may be sent.
   */
  async function settleAddress() {
    if (isKnown.value) return true
    const isHere = stayingHere()
    const known = new Promise<void>(resolve => watch(isKnown, () => resolve(), { once: true, flush: 'sync' }))
    asked ??= read()
    const answered = asked.then<unknown>(reply => (reply.ok ? known : reply.why))
    // An earlier request may still be answered first.
    const why = await Promise.race([known, answered, wait(patience)])
    if (isKnown.value) return true
    asked = undefined
    // Whose session has ended reads that.
    if (why !== 'expired' && isHere()) toast('获取收货地址失败，请重试')
    return false
  }

  return { address: computed(() => receiverOf()), receiverOf, renewAddress, settleAddress }
}
