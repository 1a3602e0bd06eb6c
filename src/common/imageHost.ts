import { upload } from '@/runtime/http'
import { settings } from '@/store/settings'

/** Stores a file in a folder of the image host and answers its link, or nothing when it could not be stored. */
export async function uploadToImageHost(
  file: File,
  path: string,
  fields: Record<string, string> = {},
): Promise<string | undefined> {
  try {
    const answer = await upload({
      url: `${settings.imageHost}/api/upload`,
      fields: { AppId: settings.website, path, ...fields },
      file,
    })
    const { state, url } = JSON.parse(answer.data) as { state: string; url: string }
    if (state === 'success') return url
    console.warn('image host refused the file', answer)
  } catch (error) {
    console.warn('upload to the image host failed', error)
  }
}
