import { apiaxios } from '@/common/request'
import { getStorage, removeStorage, setStorage } from '@/common/session'
import { reinstall } from '@/runtime/app'
import { open, topPage } from '@/runtime/stack'
import { readStorage, writeStorage } from '@/runtime/storage'
import { settings } from '@/store/settings'

/** A version that the operator offers. */
export interface Edition {
  edition_number: number
  edition_name?: string
  /** 1: released. */
  edition_issue: number
  /** Only kind 1 may be installed silently. */
  package_type: number
  /** 1: install without asking. */
  edition_silence: number
  edition_url: string
  describe?: string
}

const updatesItself = ['', 'common'].includes(settings.channel)
const installedKey = 'installedEdition'

const updatePage = '/pages/update/update'

/** Loads the app anew without asking, once for each edition: the server may not serve it yet. */
function installSilently({ edition_number }: Edition) {
  if (readStorage(installedKey) === edition_number) return
  writeStorage(installedKey, edition_number)
  reinstall()
}

/** Looks for a newer version, unless a look is under way. */
export async function getAppUpdate() {
  if (!updatesItself || getStorage('handle_app_update')) return
  setStorage({ handle_app_update: true })
  const reply = await apiaxios<{ list?: Edition[] }>({
    url: '/edition/getEditionList',
    data: { app_id: settings.appId, edition_number_current: settings.versionCode },
  })
  removeStorage('handle_app_update')
  const edition = reply.ok ? reply.data.list?.[0] : undefined
  if (!edition || edition.edition_number <= settings.versionCode || edition.edition_issue !== 1) return
  if (edition.package_type === 1 && edition.edition_silence === 1) installSilently(edition)
  else if (topPage().path !== updatePage) open(updatePage, { obj: JSON.stringify(edition) })
}
