import { copyText, saveFile } from './device'
import { toast } from './feedback'

/** A chat or the friends' timeline of WeChat, by WeChat's own names. */
export type ShareScene = 'WXSceneSession' | 'WXSceneTimeline'

export interface SharedPage {
  href: string
  title: string
  summary?: string
  imageUrl?: string
}

/** Why a share failed, by WeChat's own codes. */
export interface ShareFailure {
  code: number
  errMsg: string
}

const targets = { WXSceneSession: '微信', WXSceneTimeline: '朋友圈' }

async function openShareMenu(data: ShareData): Promise<ShareFailure | undefined> {
  try {
    await navigator.share(data)
  } catch (error) {
    const { name, message } = error as DOMException
    return { code: name === 'AbortError' ? -2 : -1, errMsg: message }
  }
}

async function sharePage(scene: ShareScene, { href, title, summary }: SharedPage) {
  const data = { url: href, title, text: summary }
  if (navigator.canShare?.(data)) return openShareMenu(data)
  if (!(await copyText(href))) return { code: -1, errMsg: '链接无法复制' }
  toast(`链接已复制，请打开${targets[scene]}粘贴`, { duration: 2500 })
}

async function sharePicture(scene: ShareScene, picture: Blob) {
  const file = new File([picture], '海报.png', { type: picture.type })
  const data = { files: [file] }
  if (navigator.canShare?.(data)) return openShareMenu(data)
  saveFile(file, file.name)
  toast(`图片已保存，请打开${targets[scene]}发送`, { duration: 2500 })
}

/**
 * Hands a page or a picture to the phone's share menu. A browser without one copies the link or saves
 * the picture, and tells the user to go on from there. Answers nothing unless it failed.
 */
export function share(scene: ShareScene, content: SharedPage | Blob): Promise<ShareFailure | undefined> {
  return content instanceof Blob ? sharePicture(scene, content) : sharePage(scene, content)
}
