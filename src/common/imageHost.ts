import { upload } from '@/runtime/http'
import { settings } from '@/store/settings'
import { asText, fields, readJson } from './text'

const asStored = fields({ state: asText, url: asText })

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
    const { state, url } = readJson(answer.data, asStored, {})
    if (state === 'success') return url
    console.warn('image host refused the file', answer)
  } catch (error) {
    console.warn('upload to the image host failed', error)
  }
}
