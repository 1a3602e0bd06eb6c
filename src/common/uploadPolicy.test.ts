import { expect, test } from 'vitest'
import { signUpload } from './uploadPolicy'

test('a signed policy names one object, the bucket and its time', () => {
  const credentials = { TmpSecretId: 'id', TmpSecretKey: 'secret', Token: 'token' }
  const signed = signUpload(credentials, 'img/橙 "1".png', 1_699_999_999_500)
  const text = new TextDecoder().decode(Uint8Array.from(atob(signed.policy), char => char.charCodeAt(0)))
  expect(text).toBe(
    '{"expiration":"2023-11-14T22:28:20.000Z","conditions":[{"q-sign-algorithm":"sha1"},{"q-ak":"id"},' +
      '{"q-sign-time":"1699999400;1700000900"},{"bucket":"orbmart-local"},{"key":"img/橙 \\"1\\".png"}]}',
  )
  expect(signed).toMatchObject({
    cosKey: 'img/橙 "1".png',
    qAk: 'id',
    qKeyTime: '1699999400;1700000900',
    qSignature: 'f82deff34cdaf1ba3ef7da86c8bd0acc91f44d14',
    securityToken: 'token',
  })
})
