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

/** On a phone that the server has never answered. */
async function showOwnTabs() {
  const own = await import('./tabIcons').catch(() => undefined)
  if (own && !tabbar.value.length) tabbar.value = own.ownTabs
}

const patience = 5000
let state: 'old' | 'asked' | 'fresh' = 'old'

/** Asks the server for the entries, again and again until it has answered once. */
export async function gettabbar(isRepeated = false): Promise<void> {
  if (state !== 'old') return
  state = 'asked'
  const reply = await apiaxios<{ list?: TabEntry[] }>({ url: '/bottom/getBottomList', hideToast: isRepeated })
  state = reply.ok ? 'fresh' : 'old'
  if (!reply.ok) {
    setTimeout(gettabbar, patience, true)
    return tabbar.value.length ? undefined : showOwnTabs()
  }
  tabbar.value = reply.data.list ?? []
  writeStorage(storageKey, tabbar.value)
}
