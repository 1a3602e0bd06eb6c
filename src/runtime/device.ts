import { isWebAddress } from './address'
import { toast } from './feedback'
import { timeout } from './http'
import { loadPart } from './lazyPart'

/** The file chooser of the browser; an empty list when the user picks nothing. */
export function pickFiles({ accept = '', multiple = false, capture = false } = {}): Promise<File[]> {
  return new Promise(resolve => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = multiple
    if (capture) input.capture = 'environment'
    input.hidden = true
    const finish = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = input.oncancel = finish
    // While the user chooses, an iPhone may forget one that stands outside the document, with all that they choose.
    document.body.append(input)
    input.click()
  })
}

export const pickImages = (multiple = false) => pickFiles({ accept: 'image/*', multiple })

/** Answers whether the text was copied. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    // Without a secure context there is only the old way, over a selected field.
    const field = document.createElement('textarea')
    field.value = text
    document.body.append(field)
    field.select()
    const copied = document.execCommand('copy')
    field.remove()
    return copied
  }
}

/** Shows pictures on the whole screen, to swipe and to zoom. */
export async function previewImages(images: string[], start = 0, showIndex = images.length > 1) {
  const part = await loadPart(() => import('./imagePreview'))
  part?.openPreview(images, start, showIndex)
}

/** Opens an outside web address beside the app; anything but http and https is refused. */
export function openOutside(address: string) {
  if (!isWebAddress(address)) return toast('无法打开该链接')
  window.open(address, '_blank', 'noopener')
}

/**
 * Opens another application, such as one for payments, which may close itself. Answers whether it is closed by now;
 * nothing when the browser does not let it open.
 */
export function openApplication(address: string) {
  const view = isWebAddress(address) ? window.open(address, '_blank') : null
  return view ? () => view.closed : undefined
}

/** A short vibration, on phones that can. */
export const vibrate = () => void navigator.vibrate?.(400)

/** Saves a file under its name in the browser's downloads. */
export function saveFile(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/** Saves what lies at an address under a name of its own; answers whether that worked. */
export async function download(address: string, name: string) {
  try {
    const answer = await fetch(address, { signal: AbortSignal.timeout(timeout) })
    if (!answer.ok) return false
    saveFile(await answer.blob(), name)
    return true
  } catch {
    return false
  }
}
