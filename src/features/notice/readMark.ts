import { watch } from 'vue'
import { getStorage, setStorage, signedIn } from '@/common/session'
import { acceptToTypeKey, nothingShown, type ReadWindow, widen } from '@/common/unreadMap'
import { readStorage, writeStorage } from '@/runtime/storage'
import { followers, type Notice, shopPage } from './records'

/** Where the phone keeps which notices of one kind its user has been shown. */
interface ReadMark {
  read: () => ReadWindow | undefined
  write: (window: ReadWindow) => void
}

/** Of service notices, such as "3-1" for those of trade. Each sign-in begins anew. */
export const kindMark = (kind: string): ReadMark => ({
  read: () => getStorage('noticeTempTimeRecord')?.[kind],
  write: window =>
    setStorage({ noticeTempTimeRecord: { ...getStorage('noticeTempTimeRecord'), [kind]: window } }),
})

interface ShopWindow extends ReadWindow {
  shopid: number
  /** When it was made, in milliseconds. */
  createTime: number
}

const lists: Record<string, string> = {
  [followers]: 'shopFansNoticeTempTimeRecord',
  [shopPage]: 'shopNoticePageTempTimeRecord',
}

/** Stays after a sign-out. It holds only shop ids and times, separately for each user. */
function shopMark(list: string, shopid: number): ReadMark {
  const { uid, userType } = signedIn() ?? {}
  const key = uid ? `${uid}-${userType}-${list}` : list
  const all = () => {
    const kept = readStorage<ShopWindow[]>(key)
    return Array.isArray(kept) ? kept : []
  }
  const isShops = (window: ShopWindow) => window.shopid === shopid
  return {
    read: () => all().find(isShops) ?? nothingShown,
    write(window) {
      const known = all().find(isShops) ?? { shopid, createTime: Date.now() }
      writeStorage(key, [...all().filter(other => !isShops(other)), { ...known, ...window }])
    },
  }
}

/** Of what a shop tells its followers, and those who open its page, each shop has its own. */
export const markOf = (accept: string, shop: number): ReadMark =>
  lists[accept] && shop ? shopMark(lists[accept], shop) : kindMark(acceptToTypeKey(accept))

/** Whether a shop's notice is newer than what the user has seen there: the newest stands for all before it. */
export const isAfterLook = ({ accept, shop_id, create_time }: Notice) =>
  create_time > (markOf(accept, Number(shop_id)).read() ?? nothingShown).latestRowTs

/** Notices of these times, the newest that there are, have been shown. */
export function markShown(mark: ReadMark, times: number[]) {
  const window = mark.read()
  if (window && times.length) mark.write(widen(window, times, getStorage('lastLogin') ?? 0))
}

/** What a page shows counts as read. An answer that comes when its reader has left is not shown. */
export const markWhileShown = (mark: ReadMark, times: () => number[]) =>
  watch(times, shown => markShown(mark, shown))
