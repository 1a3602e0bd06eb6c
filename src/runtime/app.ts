import { toast } from './feedback'
import { onStorageRefused } from './storage'

/** Runs now and each time the app comes to the front again. */
export function onAppShow(listener: () => void) {
  listener()
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && listener())
}

/** Takes a parameter that the app was started with out of its address, so that it is handed out once. */
export function takeParameter(name: string) {
  const address = new URL(location.href)
  const text = address.searchParams.get(name) ?? ''
  if (text) {
    address.searchParams.delete(name)
    history.replaceState(history.state, '', address)
  }
  return text
}

/**
 * The text that another app started this one with, such as "chengyu://pages/goods/goods?id=5".
 * A browser passes it as the parameter "launch".
 */
export const takeLaunchArguments = () => takeParameter('launch')

/** Installs what the server serves now; a browser does so by loading the app again. */
export { reload as reinstall } from './stack'

onStorageRefused(() => toast('手机存储空间不足，部分内容不会保留', { duration: 4000 }))
