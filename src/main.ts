import { createApp } from 'vue'
import './styles/base.css'
import App from './App.vue'
import { startApp } from './features/home/startApp'
import { tabsKnown } from './features/home/tabBar'
import { entryPage, routes } from './pages'
import './runtime/pictures'
import { startStack } from './runtime/stack'

startStack(routes, entryPage)
startApp()
tabsKnown().then(() => createApp(App).mount('#app'))
