import { shallowRef, watch } from 'vue'
import { apiaxios } from '@/common/request'
import { readStorage, writeStorage } from '@/runtime/storage'

/** An entry of the bar at the bottom. Its place in the list selects the screen. */
interface TabEntry {
  name: string
  icon: string
  an_icon: string
  is_choice: boolean
}

const storageKey = 'tabbarlist'

/** Starts with the list of the last run, so that the bar is there at once. */
export const tabbar = shallowRef(readStorage<TabEntry[]>(storageKey) ?? [])

/** The first drawing waits a moment for the tabs, so that a heavy page does not hold them up. */
export function tabsKnown() {
  return new Promise<unknown>(resolve => {
    if (tabbar.value.length) return resolve(true)
    watch(tabbar, resolve, { once: true, flush: 'sync' })
    setTimeout(resolve, 150)
  })
}

const patience = 5000
let state: 'old' | 'asked' | 'fresh' = 'old'

/** On a phone that the server has never answered, also while it keeps the first screen waiting. */
async function showOwnTabs() {
  const isNeeded = () => state !== 'fresh' && !tabbar.value.length
  const own = isNeeded() && (await import('./tabIcons').catch(() => undefined))
  if (own && isNeeded()) tabbar.value = own.ownTabs
}

/** Asks the server for the entries, again and again until it has answered once. */
export async function gettabbar(isRepeated = false): Promise<void> {
  if (state !== 'old') return
  state = 'asked'
  setTimeout(showOwnTabs, patience)
  const reply = await apiaxios<{ list?: TabEntry[] }>({ url: '/bottom/getBottomList', hideToast: isRepeated })
  state = reply.ok ? 'fresh' : 'old'
  if (!reply.ok) {
    setTimeout(gettabbar, patience, true)
    return showOwnTabs()
  }
  tabbar.value = reply.data.list ?? []
  writeStorage(storageKey, tabbar.value)
}
