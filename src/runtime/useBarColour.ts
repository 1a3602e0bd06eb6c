import { watchEffect } from 'vue'
import { usePage } from './page'
import { topPage } from './stack'

const bar = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')
const usual = bar?.content ?? ''

watchEffect(() => {
  if (bar) bar.content = topPage()?.barColour ?? usual
})

/**
 * Colours the page's title bar with its words in `ink`, and the system's bar above the app for as long as this page
 * is in front.
 */
export function useBarColour(colour: () => string | undefined, ink: () => string | undefined = () => '#fff') {
  const page = usePage()
  watchEffect(() => {
    page.barColour = colour()
    page.barInk = page.barColour && ink()
  })
}
