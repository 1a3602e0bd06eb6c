import { hasInjectionContext, inject, nextTick, toValue, watch, type WatchSource } from 'vue'
import { moveFocus, openDialogs } from './focus'
import { pageKey } from './page'
import { guard, layers, topPage } from './stack'

/** Browsers that have this class report the phone's back button and the Esc key to it. */
declare const CloseWatcher: undefined | (new () => { onclose: () => void; destroy: () => void })

/** Leads the focus into the dialog that is about to open; answers a function that leads it back. */
function borrowFocus() {
  const opener = document.activeElement
  const others = openDialogs()
  let dialog: HTMLElement | undefined
  const hasFocus = () =>
    !!dialog?.contains(document.activeElement) || document.activeElement === document.body
  nextTick(() => {
    dialog = openDialogs().find(found => !others.includes(found))
    if (!dialog?.contains(document.activeElement)) moveFocus(dialog)
  })
  // The next page, or a field that the user has chosen since, keeps it.
  return () => void nextTick(() => dialog && hasFocus() && moveFocus(opener))
}

/** What lies over a page has its own way out, so the dark ground behind it is no button for screen readers. */
export const behind: object = { role: 'presentation', tabindex: -1 }

/**
 * What lies over a page, such as a sheet, closes when the user presses back; the page stays. A sheet that
 * another page covers waits until it is seen again.
 */
export function useLayer(isOpen: WatchSource<boolean | undefined>, close: () => void) {
  // What stands outside the pages, such as a question, lies over all of them.
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  let layer = { close }
  // It is the same one when another page has covered it.
  watch(
    () => toValue(isOpen),
    () => (layer = { close }),
    { flush: 'sync' },
  )
  watch(
    () => !!toValue(isOpen) && (!page || page === topPage()),
    (open, _, onCleanup) => {
      if (!open) return
      const mine = layer
      layers.push(mine)
      guard()
      const returnFocus = borrowFocus()
      const watcher = typeof CloseWatcher === 'undefined' ? undefined : new CloseWatcher()
      if (watcher) watcher.onclose = () => close()

      onCleanup(() => {
        layers.splice(layers.indexOf(mine), 1)
        guard()
        watcher?.destroy()
        returnFocus()
      })
    },
    // The browser's history is in step with what is open before the next page moves it.
    { immediate: true, flush: 'sync' },
  )
}
