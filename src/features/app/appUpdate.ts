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

/** Other builds are renewed by the store that they came from. */
export const updatesItself = ['', 'common'].includes(settings.channel)
const offeredKey = 'offeredEdition'

const updatePage = '/pages/update/update'

/** Whether the operator has released an edition above the running one. */
export const isNewer = ({ edition_number, edition_issue }: Partial<Edition>) =>
  Number(edition_number) > settings.versionCode && edition_issue === 1

export const offerUpdate = (edition: Edition) => open(updatePage, { obj: JSON.stringify(edition) })

/**
 * Looks for a newer version, unless a look is under way. Each is installed or offered once: the server may not
 * serve it yet, and who wants it later finds it on the about page.
 */
export async function getAppUpdate() {
  if (!updatesItself || getStorage('handle_app_update')) return
  setStorage({ handle_app_update: true })
  const reply = await apiaxios<{ list?: Edition[] }>({
    url: '/edition/getEditionList',
    data: { app_id: settings.appId, edition_number_current: settings.versionCode },
  })
  removeStorage('handle_app_update')
  const edition = reply.ok ? reply.data.list?.[0] : undefined
  if (!edition || !isNewer(edition) || readStorage(offeredKey) === edition.edition_number) return
  if (topPage().path === updatePage) return
  const isSilent = edition.package_type === 1 && edition.edition_silence === 1
  // Loading the app again would lose what the user has typed; the next start takes the new version by itself.
  if (isSilent && (navigator.userActivation?.hasBeenActive ?? true)) return
  const isRemembered = writeStorage(offeredKey, edition.edition_number)
  if (!isSilent) offerUpdate(edition)
  // A phone that forgets it would load the app for ever.
  else if (isRemembered) reinstall()
}
