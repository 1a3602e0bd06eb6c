import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { settings } from '@/store/settings'

/** Short-lived credentials of the object store. */
export interface Credentials {
  TmpSecretId: string
  TmpSecretKey: string
  Token: string
}

/** The right to store one object under one key for the next quarter of an hour. */
interface UploadPolicy {
  cosHost: string
  cosKey: string
  /** Base64. */
  policy: string
  qAk: string
  /** Start and end in unix seconds, joined by ";". */
  qKeyTime: string
  qSignature: string
  securityToken: string
}

export const validSeconds = 900
/** The clock of a phone may be ahead of the store's. */
const aheadSeconds = 600

const hmacSha1 = (key: string, text: string) => bytesToHex(hmac(sha1, utf8ToBytes(key), utf8ToBytes(text)))

/** Signs the upload of one object; `now` is in milliseconds. */
export function signUpload(credentials: Credentials, key: string, now: number): UploadPolicy {
  const signedAt = Math.round(now / 1000)
  const start = signedAt - aheadSeconds
  const end = signedAt + validSeconds
  const keyTime = `${start};${end}`
  const policy = JSON.stringify({
    expiration: new Date(end * 1000).toISOString(),
    conditions: [
      { 'q-sign-algorithm': 'sha1' },
      { 'q-ak': credentials.TmpSecretId },
      { 'q-sign-time': keyTime },
      { bucket: settings.uploadBucket },
      { key },
    ],
  })
  const signKey = hmacSha1(credentials.TmpSecretKey, keyTime)
  return {
    cosHost: settings.uploadAddress,
    cosKey: key,
    policy: btoa(String.fromCharCode(...utf8ToBytes(policy))),
    qAk: credentials.TmpSecretId,
    qKeyTime: keyTime,
    qSignature: hmacSha1(signKey, bytesToHex(sha1(utf8ToBytes(policy)))),
    securityToken: credentials.Token,
  }
}
