/*
 * Lets the user pick pictures, videos and files, or takes a finished recording, and posts each as
 * a message whose payload is an upload. The checks run before posting, so a file that is turned
 * down never becomes a letter. The upload itself runs when the outbox calls the payload, and again
 * on each retry until it yields a link.
 */
import { explainOnce } from '@/common/explain'
import { largestMedia, largestPhoto, tooLarge } from '@/common/fileLimits'
import { uploadToImageHost } from '@/common/imageHost'
import { storeFile } from '@/common/objectStore'
import { storeFiles } from '@/common/photos'
import type { User } from '@/common/session'
import { dateformat } from '@/common/dates'
import { pickFiles, pickImages } from '@/runtime/device'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { type Kind, kinds } from './frame'
import type { Payload } from './useOutbox'

/** A file that is smaller than a limit; the user hears why another is not taken. */
function within(file: File | undefined, limit: number) {
  // No file at all passes through without a toast, as when nothing was picked. A file of exactly
  // `limit` bytes is already too large.
  if (!file || (file.size > 0 && file.size < limit)) return file
  toast(file.size ? tooLarge(limit) : '文件是空的')
}

/** What the user picks or records goes to a store first; the message then tells where it is. */
export function useMedia(user: User, post: (kind: Kind, payload: Payload) => void) {
  function sendStored(file: File | undefined, kind: Kind, folder: string, extra?: number) {
    if (!file) return
    post(kind, async () => {
      const link = (await storeFiles([file], one => storeFile(one, `msg/${folder}/`)))?.[0]
      // The extra value travels inside the text: a recording of 7 seconds becomes the link
      // followed by `**7`. A missing link stays missing, which the outbox takes as a failed
      // upload.
      return link && extra !== undefined ? `${link}**${extra}` : link
    })
  }

  return {
    async picture() {
      if (!(await explainOnce('camera'))) return
      const [file] = await pickImages()
      sendStored(within(file, largestPhoto), kinds.picture, 'img')
    },
    async video() {
      if (!(await explainOnce('camera'))) return
      const [file] = await pickFiles({ accept: 'video/mp4' })
      // The name is checked as well, because `accept` is only a hint to a file picker.
      if (file && !/\.mp4$/i.test(file.name)) return toast('视频只允许mp4文件')
      sendStored(within(file, largestMedia), kinds.video, 'video')
    },
    voice: (file: File, seconds: number) => sendStored(file, kinds.voice, 'audio', seconds),
    async file() {
      if (!(await explainOnce('camera'))) return
      const [picked] = await pickFiles()
      const file = within(picked, largestMedia)
      if (!file) return
      // Worked out once, outside the upload, so a retry after midnight still goes to the same
      // folder.
      const today = dateformat(Date.now(), 'yyyy-MM-dd')
      const folder = `chat/${user.userType}/${user.uid}/${today}/file`
      post(kinds.file, async () => {
        showLoading('上传中')
        const link = await uploadToImageHost(file, folder, { user: 'test' })
        hideLoading()
        toast(link ? '上传成功' : '上传出错')
        return link && `${link}**${file.name}`
      })
    },
  }
}
