/*
 * Checks an identity card's number and photo and marks the speaker as identified. The request is
 * signed by identityRequest and handed to askService, which computes the signature again from the
 * payload and compares the two. The keys are made when the routes are registered and shared by
 * both sides.
 */
import type { FastifyInstance } from 'fastify'
import { randomBytes } from 'node:crypto'
import { cardNumberFault } from '../../../../src/features/account/checks'
import { inputOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { identityRequest, type IdentityService } from '../identityCard'

/**
 * Judges the ending alone, so an address with a query after the extension does not match.
 */
const isPicture = /\.(png|jpe?g|gif|webp|bmp|heic)$/i

/** Stands in for the service that compares a card with its photo: it takes each request with a right signature. */
function askService(service: IdentityService, { headers, payload }: ReturnType<typeof identityRequest>) {
  const { IdCard, ImageUrl } = JSON.parse(payload)
  // The header holds whole seconds; multiplied by 1000 they floor to the same timestamp again,
  // although the milliseconds are gone.
  const sentAt = Number(headers['X-TC-Timestamp']) * 1000
  return headers.Authorization === identityRequest(service, IdCard, ImageUrl, sentAt).headers.Authorization
}

export function identity(app: FastifyInstance, { speaker, files, now }: Mall) {
  const [secretId, secretKey] = [18, 16].map(size => randomBytes(size).toString('hex'))

  app.post('/identity/verify', async request => {
    const asking = speaker(request)
    const input = inputOf(request)
    // Upper case makes a final x equal to X before the number is checked and signed.
    const [card, photo] = [text(input.cardID).toUpperCase(), text(input.imgurl)]
    const isOwnPicture = isPicture.test(photo) && files.isFrom(request, photo, asking)
    const fault = cardNumberFault(card, now()) ?? (isOwnPicture ? undefined : '请上传身份证照片')
    if (fault) throw new Refusal(fault)

    const service = { host: request.host, secretId, secretKey }
    if (!askService(service, identityRequest(service, card, photo, now())))
      throw new Refusal('身份核验未通过')
    // The result is kept, the card's number and photo are not.
    asking.user.identifiedAt = new Date(now()).toISOString()
    return {}
  })
}
