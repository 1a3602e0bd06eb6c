import { getStorage, onUserGone, removeStorage, setStorage } from '@/common/session'
import { onAppShow, takeLaunchArguments } from '@/runtime/app'
import { open } from '@/runtime/page'
import { goHome } from '@/runtime/stack'
import { settings } from '@/store/settings'
import { setstyle } from './appStyle'
import { getAppUpdate } from './appUpdate'
import { gettabbar } from './tabBar'

/** The route that launch arguments carry after their "//". */
const launchedRoute = (text: string) => text.split('//')[1] ?? ''

export function startApp() {
  // A look for updates that an earlier run did not finish holds up no later one.
  removeStorage('handle_app_update')

  onUserGone(goHome)

  onAppShow(() => {
    gettabbar()
    setstyle()
    setStorage({ isSwitch: getStorage('isSwitch') ?? true, shopShow: settings.appId === settings.ownAppId })
    getAppUpdate()
    const route = launchedRoute(takeLaunchArguments())
    if (route) open(`/${route}`)
  })
}
