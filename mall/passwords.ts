/*
 * Turns a password into salt and scrypt hash, joined by a colon, and checks a password against
 * such a text.
 */
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

const hashWith = (salt: string, password: string) => scryptSync(password, salt, 32)

export function hashPassword(password: string) {
  const salt = randomBytes(16).toString('hex')
  return `${salt}:${hashWith(salt, password).toString('hex')}`
}

export function passwordFits(password: string, stored = ':') {
  const [salt, hash] = stored.split(':')
  // The default ':' gives an empty hash, so somebody without a stored password is refused before
  // timingSafeEqual, which throws on unequal lengths.
  return hash !== '' && timingSafeEqual(Buffer.from(hash, 'hex'), hashWith(salt, password))
}
