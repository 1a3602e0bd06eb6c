import { hasInjectionContext, inject, toValue, watch, type WatchSource } from 'vue'
import { pageKey } from './page'
import { guard, layers, topPage } from './stack'

/** A browser that has one tells it of the phone's back button and of Esc. */
declare const CloseWatcher: undefined | (new () => { onclose: () => void; destroy: () => void })

/**
 * What lies over a page, such as a sheet, closes when the user presses back; the page stays. A sheet that
 * another page covers waits until it is seen again.
 */
export function useLayer(isOpen: WatchSource<boolean | undefined>, close: () => void) {
  // What stands outside the pages, such as a question, lies over all of them.
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  watch(
    () => !!toValue(isOpen) && (!page || page === topPage()),
    (open, _, onCleanup) => {
      if (!open) return
      const layer = { close }
      layers.push(layer)
      guard()
      const watcher = typeof CloseWatcher === 'undefined' ? undefined : new CloseWatcher()
      if (watcher) watcher.onclose = () => close()

      onCleanup(() => {
        layers.splice(layers.indexOf(layer), 1)
        guard()
        watcher?.destroy()
      })
    },
    // The browser's history is in step with what is open before the next page moves it.
    { immediate: true, flush: 'sync' },
  )
}
