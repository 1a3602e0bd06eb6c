import { pickImages } from '@/runtime/device'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'
import { largestPhoto, megabytes } from './fileLimits'
import { storeFile } from './objectStore'

/** The link of a stored picture, or a picked one that is not stored yet. */
export type Photo = string | File

/**
 * Lets the user pick photos; those that are too large or too many are left out, and the user is told. `ofSeveral`:
 * the photo is one of a set, even if only one is picked now.
 */
export async function pickPhotos({ most = 1, largest = largestPhoto, ofSeveral = false } = {}): Promise<
  File[]
> {
  // The browser's own picker knows no limits.
  const picked = await pickImages(most > 1)
  const fitting = picked.filter(({ size }) => size <= largest)
  const faults = []
  if (fitting.length < picked.length)
    faults.push(most > 1 || ofSeveral ? `超过文件大小限制，最大${megabytes(largest)}` : '文件过大')
  if (fitting.length > most) faults.push(`超出图片数量，只添加了前${most}张`)
  if (faults.length) toast(faults.join('；'))
  return fitting.slice(0, most)
}

/** Stores one file and answers its link, or nothing when it could not be stored. */
type Store = (file: File) => Promise<string | undefined>

/** The links of files that are stored already, so that another try sends only the others. */
const known = new WeakMap<File, string>()

async function storeOnce(file: File, store: Store) {
  const link = known.get(file) ?? (await store(file))
  if (link) known.set(file, link)
  return link
}

/** Stores files side by side while the user sees that it runs. Answers their links, or nothing when one failed. */
export async function storeFiles(files: File[], store: Store): Promise<string[] | undefined> {
  if (!files.length) return []
  showLoading('上传中')
  const links = await Promise.all(files.map(file => storeOnce(file, store)))
  hideLoading()
  const stored = links.filter(link => link !== undefined)
  if (stored.length === files.length) return stored
  toast('上传失败,请联系平台')
}

/**
 * Stores what is not stored yet and answers all links, in the photos' order. Nothing when one failed, or when the user
 * has gone elsewhere meanwhile: then what the photos belong to is not sent either.
 */
export async function linksOf(
  photos: readonly Photo[],
  store: Store = file => storeFile(file, 'img/'),
): Promise<string[] | undefined> {
  const files = photos.filter(photo => photo instanceof File)
  const isHere = stayingHere()
  const links = await storeFiles(files, store)
  if (!links) return
  if (!isHere()) return void toast('您已离开，内容没有提交')
  return photos.map(photo => (photo instanceof File ? links[files.indexOf(photo)] : photo))
}

/** The same as one text, in which records keep their pictures. */
export const storePhotos = async (photos: readonly Photo[], store?: Store) =>
  (await linksOf(photos, store))?.join(',')
