import { shallowRef } from 'vue'
import { signedIn } from '@/common/session'
import { onShow } from '@/runtime/page'
import { type Address, currentAddress, usualAddress } from './addresses'

/** Where the orders of a page go: to the buyer's usual address, until they choose another from this very page. */
export function useReceiver() {
  const address = shallowRef<Address>()
  let isChosen = false

  // The usual one may have changed on other pages.
  onShow(() => {
    if (!isChosen) address.value = usualAddress()
  })

  /** Brings it up to what it is now. Where it is gone there is none: no other takes its place unseen. */
  async function renewAddress() {
    const [user, known] = [signedIn(), address.value]
    const current = user && (await currentAddress(user.uid, known))
    if (address.value !== known) return
    address.value = current
    isChosen &&= Boolean(current)
  }

  async function look(chosen?: Address) {
    if (chosen) {
      isChosen = true
      address.value = chosen
    } else {
      await renewAddress()
      if (!isChosen) address.value = usualAddress()
    }
  }
  let looking: Promise<void> | undefined

  return {
    address,
    renewAddress,
    /** The buyer is back from their addresses. Without having chosen one, they may have changed this one there. */
    lookAgain: (chosen?: Address) => void (looking = look(chosen)),
    /** Waits until such a change is known. */
    settleAddress: () => looking,
  }
}
