import { onBeforeUnmount, watchEffect } from 'vue'
import { usePage } from './page'

const bar = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')
const usual = bar?.content ?? ''

function paint(colour: string) {
  if (bar) bar.content = colour
}

/** Colours the system's bar above the app for as long as this page is in front. */
export function useBarColour(colour: () => string) {
  const page = usePage()
  watchEffect(() => paint(page.visible ? colour() : usual))
  onBeforeUnmount(() => paint(usual))
}
