import { storeFile } from '@/common/objectStore'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'

/** Where files are that were stored before: another try sends only what is missing. */
const known = new WeakMap<File, string>()

async function storeOnce(file: File) {
  const link = known.get(file) ?? (await storeFile(file, 'img/'))
  if (link) known.set(file, link)
  return link
}

/** Stores images side by side while the user sees that it runs. Answers their links, or nothing when one failed. */
export async function storeImages(files: File[]): Promise<string[] | undefined> {
  showLoading('上传中')
  const links = await Promise.all(files.map(storeOnce))
  hideLoading()
  const stored = links.filter(link => link !== undefined)
  if (stored.length === files.length) return stored
  toast('上传失败,请联系平台')
}
