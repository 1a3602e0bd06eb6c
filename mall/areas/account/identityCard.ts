/*
 * Builds a signed HTTP request without sending it. The body is hashed into a canonical text, that
 * hash goes into a second text with the time and scope, and a key derived in steps signs the
 * result. Nothing is read from outside the arguments, so equal input gives equal output and a
 * receiver can recompute the signature.
 */
import { createHash, createHmac } from 'node:crypto'

/** The outside service that compares a card's number with its photo. */
export interface IdentityService {
  host: string
  secretId: string
  secretKey: string
}

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')
const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest()

/** Signs the request that asks for the check; `now` is in milliseconds and must be the time of sending. */
export function identityRequest(service: IdentityService, card: string, photo: string, now: number) {
  const payload = JSON.stringify({ IdCard: card, ImageUrl: photo })
  // The date comes from the same `now` in UTC, so the timestamp and the scope cannot disagree
  // around midnight.
  const timestamp = String(Math.floor(now / 1000))
  const date = new Date(now).toISOString().slice(0, 10)
  const type = 'application/json; charset=utf-8'
  const signedHeaders = 'content-type;host'
  const scope = `${date}/faceid/tc3_request`

  const canonical = [
    'POST',
    '/',
    '',
    `content-type:${type}`,
    `host:${service.host}`,
    '',
    signedHeaders,
    sha256(payload),
  ]
  const toSign = ['TC3-HMAC-SHA256', timestamp, scope, sha256(canonical.join('\n'))].join('\n')
  // Each step keys the next, which ties the final key to this date and service.
  const key = hmac(hmac(hmac(`TC3${service.secretKey}`, date), 'faceid'), 'tc3_request')
  const signature = hmac(key, toSign).toString('hex')

  return {
    payload,
    headers: {
      Authorization: `TC3-HMAC-SHA256 Credential=${service.secretId}/${scope}, SignedHeaders=${signedHeaders}, Signature=${signature}`,
      'Content-Type': type,
      Host: service.host,
      'X-TC-Action': 'IdCardOCRVerification',
      'X-TC-Timestamp': timestamp,
      'X-TC-Version': '2018-03-01',
    },
  }
}
