import { getStorage, setStorage } from '@/common/session'

/** The notices of a kind that have come until now count as read; `3-1` are those of trade, `3-2` of parcels. */
export function markRead(kind: string) {
  const windows = getStorage('noticeTempTimeRecord')
  if (!windows) return
  const latestRowTs = Math.floor(Date.now() / 1000)
  setStorage({ noticeTempTimeRecord: { ...windows, [kind]: { ...windows[kind], latestRowTs } } })
}
