import { request, upload } from '@/runtime/http'
import { randomText } from '@/runtime/random'
import { settings } from '@/store/settings'
import { type Credentials, signUpload } from './uploadPolicy'

/** A name that no other stored file has; it keeps the extension. */
export function uniqueName(file: File): string {
  const extension = /\.\w+$/.exec(file.name)?.[0] ?? ''
  return randomText() + extension
}

/** Where everyone reads a stored file. */
function storedLink(directory: string, name: string): string {
  return settings.uploadLinkBase + directory + name
}

/** Gets the policy for uploading one file: fetches fresh credentials and signs with them. */
async function handelPostPolice(name: string, directory: string) {
  const reply = await request({ url: `${settings.baseUrl}/ci/ci`, method: 'POST' })
  const credentials = (reply.data as { Credentials?: Credentials } | null)?.Credentials
  if (!credentials) throw new Error(`no upload credentials, status ${reply.status}`)
  // The store judges by its own clock, and the phone's may be wrong.
  const now = Date.parse(reply.headers.get('date') ?? '') || Date.now()
  return signUpload(credentials, directory + name, now)
}

/** Rejects when nothing could be sent; the file is stored when, and only when, the answer's status is 200. */
async function uploadFileOrPic(file: File, name: string, directory: string) {
  const signed = await handelPostPolice(name, directory)
  return upload({
    url: signed.cosHost,
    fields: {
      key: signed.cosKey,
      policy: signed.policy,
      success_action_status: '200',
      'q-sign-algorithm': 'sha1',
      'q-ak': signed.qAk,
      'q-key-time': signed.qKeyTime,
      'q-signature': signed.qSignature,
      'x-cos-security-token': signed.securityToken,
    },
    file,
    name,
  })
}

/** Stores a file under a unique name and answers its link, or nothing when it could not be stored. */
export async function storeFile(file: File, directory: string): Promise<string | undefined> {
  const name = uniqueName(file)
  try {
    const answer = await uploadFileOrPic(file, name, directory)
    if (answer.statusCode === 200) return storedLink(directory, name)
    console.warn('upload refused', answer)
  } catch (error) {
    console.warn('upload failed', error)
  }
}
