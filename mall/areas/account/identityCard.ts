import { createHash, createHmac } from 'node:crypto'

/** The outside service that compares a card's number with its photo. */
export interface IdentityService {
  host: string
  secretId: string
  secretKey: string
}

const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** What is wrong with the number of an identity card, or nothing. */
export function cardNumberFault(card: string, now: number): string | undefined {
  if (!/^[1-9]\d{16}[\dX]$/.test(card)) return '身份证号码应为18位'
  const [year, month, day] = [card.slice(6, 10), card.slice(10, 12), card.slice(12, 14)].map(Number)
  const born = new Date(Date.UTC(year, month - 1, day))
  if (year < 1900 || born.getUTCMonth() !== month - 1 || born.getTime() > now)
    return '身份证号码的出生日期有误'
  const sum = weights.reduce((total, weight, index) => total + weight * Number(card[index]), 0)
  if ('10X98765432'[sum % 11] !== card[17]) return '身份证号码有误，请核对'
}

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')
const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest()

/** Signs the request that asks for the check; `now` is in milliseconds and must be the time of sending. */
export function identityRequest(service: IdentityService, card: string, photo: string, now: number) {
  const payload = JSON.stringify({ IdCard: card, ImageUrl: photo })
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
