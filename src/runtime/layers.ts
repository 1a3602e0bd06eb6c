import { watch, type WatchSource } from 'vue'
import { topPage } from './stack'

/** A browser that has one tells it of the phone's back button and of Esc. */
declare const CloseWatcher: undefined | (new () => { onclose: () => void; destroy: () => void })

const layers: (() => void)[] = []

/** What lies over a page, such as a sheet, closes when the user presses back; the page stays. */
export function useLayer(isOpen: WatchSource<boolean | undefined>, close: () => void) {
  watch(
    isOpen,
    (open, _, onCleanup) => {
      if (!open) return
      const closeUppermost = () => {
        if (layers.at(-1) !== close) return false
        close()
        return true
      }
      layers.push(close)
      const { backPress } = topPage().listeners
      backPress.add(closeUppermost)
      const watcher = typeof CloseWatcher === 'undefined' ? undefined : new CloseWatcher()
      if (watcher) watcher.onclose = () => close()

      onCleanup(() => {
        layers.splice(layers.indexOf(close), 1)
        backPress.delete(closeUppermost)
        watcher?.destroy()
      })
    },
    { immediate: true },
  )
}
