import { computed, shallowRef } from 'vue'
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

/** How long an order or a payment waits for the addresses, in milliseconds. */
const patience = 5000

/** Where the orders of a page go. What its buyer has chosen from here counts until it closes, and nowhere else. */
export function useReceiver() {
  const { key } = usePage()
  const choice = shallowRef<Choice>()
  const usual = shallowRef<Address>()
  /** The buyer's addresses, once they may have changed them from here. */
  const own = shallowRef<Address[]>([])
  /** Answers whether the addresses are known. Missing while nothing has changed them. */
  let reading: Promise<boolean> | undefined

  /** Reads the addresses anew. One that is gone leaves its place empty: no other takes it unseen. */
  function renewAddress(hasLooked = false) {
    const user = signedIn()
    if (!user) return
    const isHere = stayingHere()
    const mine: Promise<boolean> = getAddress(user.uid, { hideToast: true }).then(reply => {
      // A later answer knows better.
      if (mine !== reading) return reading!
      if (!reply.ok) return false
      own.value = reply.data.list ?? []
      usual.value = hasLooked ? usualAddress() : own.value.find(({ ID }) => ID === usual.value?.ID)
      const before = choice.value?.address
      renewChoice(key, own.value, null)
      choice.value = choiceOf(key)
      if (before && choice.value?.address === null && isHere()) toast('收货地址已被删除，请重新选择')
      return true
    })
    return (reading = mine)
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
    if (!reading) return true
    const [isHere, end] = [stayingHere(), wait(patience)]
    const isKnown = (await Promise.race([reading, end])) || (await Promise.race([renewAddress(true), end]))
    if (!isKnown && isHere()) toast('获取收货地址失败，请重试')
    return Boolean(isKnown)
  }

  return { address: computed(() => receiverOf()), receiverOf, renewAddress, settleAddress }
}
