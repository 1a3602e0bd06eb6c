import { createApp } from 'vue'
import './styles/base.css'
import App from './App.vue'
import { startApp } from './features/app/startApp'
import { tabbar, tabsKnown } from './features/app/tabBar'
import { entryPage, routes } from './pages'
import './runtime/doubleTap'
import { keepOwnFiles } from './runtime/ownFiles'
import './runtime/pictures'
import { startStack } from './runtime/stack'

startStack(routes, entryPage)
startApp()
tabsKnown().then(() => createApp(App).mount('#app'))

/**
 * What the next taps need comes while the user reads the first screen, so that a slow network is not felt. All
 * that is left follows.
 */
async function fetchAhead() {
  const mainScreens = Object.values(routes).filter(({ tab }) => tab !== undefined)
  // Once a newer version is offered, the host may no longer have the page that does so.
  const next = [routes['/pages/goods/goods'], ...mainScreens, routes['/pages/update/update']]
  const parts = [...next.map(({ load }) => load()), import('./runtime/QuestionBox.vue')]
  for (const { icon, an_icon } of tabbar.value) {
    for (const address of [icon, an_icon]) new Image().src = address
  }
  // One that fails is fetched when it is needed.
  await Promise.allSettled(parts)
  if (import.meta.env.PROD) keepOwnFiles()?.catch(() => {})
}
setTimeout(fetchAhead, 5000)
