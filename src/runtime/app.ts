import { toast } from './feedback'
import { onStorageRefused } from './storage'

/** Runs now and each time the app comes to the front again. */
export function onAppShow(listener: () => void) {
  listener()
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && listener())
}

/**
 * The text that another app started this one with, such as "chengyu://pages/goods/goods?id=5".
 * A browser passes it as the parameter "launch". It is handed out once.
 */
export function takeLaunchArguments() {
  const address = new URL(location.href)
  const text = address.searchParams.get('launch') ?? ''
  if (text) {
    address.searchParams.delete('launch')
    history.replaceState(history.state, '', address)
  }
  return text
}

/** Installs what the server serves now; a browser does so by loading the app again. */
export const reinstall = () => location.reload()

onStorageRefused(() => toast('手机存储空间不足，部分内容不会保留'))
