import { computed, shallowRef } from 'vue'
import { getStorage, setStorage, signedIn } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { onHide, onShow, onUnload, open, usePage } from '@/runtime/page'
import { stayingHere, topPage } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { type Address, getAddress, usualAddress } from './addresses'

/** What has come of the buyer's way from a page to their addresses. */
interface Choice {
  /** The key of that page. */
  page: string
  /** Nothing while they have only looked there; null once they can see there that the chosen one is gone. */
  address?: Address | null
  /** The page has found that it is gone. No other takes its place until they have been to their addresses again. */
  isGone?: boolean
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

const keep = (choice: Choice) =>
  setStorage({ receivers: [...choicesElsewhere(choice.page), choice].slice(-mostChoices) })

/** Sends the orders of the page with this key to an address. */
export const chooseReceiver = (page: string, address?: Address | null) => keep({ page, address })

/** Brings the choice for a page up to the addresses that its buyer sees now. */
export function renewChoice(page: string, addresses: Address[]) {
  const chosen = choiceOf(page)?.address
  if (chosen) chooseReceiver(page, addresses.find(({ ID }) => ID === chosen.ID) ?? null)
}

/** Leads from the page with this key to the buyer's addresses, where they may choose one or correct them. */
export function lookAtAddresses(page: string, shown?: number) {
  if (!shown || !choiceOf(page)?.address) chooseReceiver(page)
  open('/pages/user/address/address', { type: 'select', chosen: shown, asker: page })
}

export const addressGone = '收货地址已被删除，请重新选择'

const isLost = (choice?: Choice) => choice?.isGone || choice?.address === null

/** How long an order or a payment waits for the addresses, in milliseconds. */
const patience = 5000

/** Where the orders of a page go. What its buyer has chosen from here counts until it closes, and nowhere else. */
export function useReceiver() {
  const page = usePage()
  const { key } = page
  const choice = shallowRef<Choice>()
  const usual = shallowRef<Address>()
  /** The buyer's addresses, once they may have changed them from here. */
  const own = shallowRef<Address[]>([])
  const current = (known?: Partial<Address>) => own.value.find(({ ID }) => ID === known?.ID)

  /** Counts what may have changed them: an answer to what was asked before doesn't know of it. */
  let changes = 0
  /** They have been read since. */
  let isKnown = true
  let hasLooked = false
  /** Settles when they are known; fails with why that can't be. */
  let reading: Promise<unknown> | undefined

  async function read() {
    const known = changes
    const reply = await getAddress(signedIn()!.uid, { hideToast: true, retry: true })
    if (!reply.ok) throw reply.why
    if (known !== changes) return reading
    // Of several requests the first answer counts.
    if (isKnown) return
    isKnown = true
    own.value = reply.data.list ?? []
    usual.value = hasLooked ? usualAddress() : current(usual.value)
    const { address: chosen, isGone } = choice.value ?? {}
    if (!chosen) return
    const address = current(chosen)
    choice.value = { page: key, address: address ?? chosen, isGone: !address }
    // Who is elsewhere by now reads that theirs is gone when they are back.
    const isHere = topPage() === page
    if (choiceOf(key) && (address || isHere)) keep(choice.value)
    if (!address && !isGone && isHere) toast(addressGone)
  }

  /** Reads the addresses anew. */
  function renewAddress(looked = false) {
    if (!signedIn()) return
    hasLooked = looked
    changes++
    isKnown = false
    reading = read()
    reading.catch(() => {})
  }

  /** What was chosen when the buyer left; nothing on a page that was loaded anew. */
  let left: Choice | undefined
  onHide(() => (left = choice.value))
  onShow(() => {
    choice.value = choiceOf(key)
    // It may have gone while the app was out of sight, where nobody reads a toast.
    if (isLost(choice.value) && !isLost(left)) toast(addressGone)
    // It may have changed on other pages.
    usual.value = usualAddress()
    if (choice.value) renewAddress(true)
  })
  onUnload(() => choiceOf(key) && setStorage({ receivers: choicesElsewhere(key) }))

  /** Where an order goes: as it was ordered, or to the usual address, unless the buyer has chosen otherwise. */
  function receiverOf(ordered?: Partial<Address>) {
    const { address: chosen, isGone } = choice.value ?? {}
    if (isGone) return
    if (!ordered) return chosen ?? usual.value
    if (chosen !== undefined) return chosen ?? undefined
    return current(ordered) ?? ordered
  }

  /**
   * Waits until the addresses are known as they are now: the caller then sees whether the one that stood on the page at
   * the tap still does. Answers false, and says so, when that takes too long: then nothing may be sent.
   */
  async function settleAddress() {
    if (isKnown) return true
    const isHere = stayingHere()
    // The request before this one may hang, or may still be the first to be answered.
    reading = Promise.any([reading, read()])
    const why = await Promise.race([reading.catch(({ errors }) => errors.at(-1)), wait(patience)])
    if (isKnown) return true
    // Whose session has ended reads that.
    if (why !== 'expired' && isHere()) toast('获取收货地址失败，请重试')
    return false
  }

  return { address: computed(() => receiverOf()), receiverOf, renewAddress, settleAddress }
}
