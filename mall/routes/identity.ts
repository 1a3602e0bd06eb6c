/*
 * Checks an identity card number and a photo link, then puts them through a signed request. The
 * route builds the request with `identityRequest`, and `askService` builds it again from the
 * payload and timestamp to compare signatures. Nothing is stored.
 */
import type { FastifyInstance } from 'fastify'
import { type IdentityService, cardNumberFault, identityRequest } from '../identityCard'
import { inputOf, text } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'

/**
 * `||` makes an empty variable fall back to the local value, as an unset one does.
 */
const service: IdentityService = {
  host: process.env.IDENTITY_HOST || 'identity.local',
  secretId: process.env.IDENTITY_SECRET_ID || 'local-identity-id',
  secretKey: process.env.IDENTITY_SECRET_KEY || 'local-identity-key',
}

/** Stands in for the outside service: it takes every photo that comes with a right signature. */
function askService(request: ReturnType<typeof identityRequest>) {
  const { IdCard, ImageUrl } = JSON.parse(request.payload)
  // The header counts seconds, while `identityRequest` is given milliseconds: 1700000000 becomes
  // 1700000000000.
  const sentAt = Number(request.headers['X-TC-Timestamp']) * 1000
  const expected = identityRequest(service, IdCard, ImageUrl, sentAt).headers.Authorization
  return { accepted: request.headers.Authorization === expected }
}

export function identity(app: FastifyInstance, { sessions }: Mall) {
  app.post('/identity/verify', async request => {
    sessions.of(request)
    const input = inputOf(request)
    // Upper case comes before the check and the signing, so a final `x` is treated as `X` in both.
    const [card, photo] = [text(input.cardID).toUpperCase(), text(input.imgurl)]
    // The photo is looked at once the number has no fault, so one message is given at a time.
    const fault = cardNumberFault(card) ?? (/^https?:\/\//.test(photo) ? undefined : '请上传身份证照片')
    if (fault) throw new Refusal(fault)
    if (!askService(identityRequest(service, card, photo, Date.now())).accepted)
      throw new Refusal('身份核验未通过')
    return {}
  })
}
