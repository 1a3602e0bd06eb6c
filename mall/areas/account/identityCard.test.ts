/*
 * Pins the signature to a fixed moment and fixed keys, so a change to anything that is signed
 * shows up here.
 */
import { expect, test } from 'vitest'
import { identityRequest } from './identityCard'

test('the request is signed with the moment of sending', () => {
  const service = { host: 'faceid.example', secretId: 'secret-id', secretKey: 'secret-key' }
  // Months count from zero, so 1 is February; the 900 milliseconds show that the timestamp is cut
  // down, not rounded up.
  const sentAt = Date.UTC(2019, 1, 25, 16, 44, 25, 900)
  const { headers } = identityRequest(service, '11010519491231002X', 'https://a.example/b.png', sentAt)
  expect(headers['X-TC-Timestamp']).toBe('1551113065')
  expect(headers.Authorization).toBe(
    'TC3-HMAC-SHA256 Credential=secret-id/2019-02-25/faceid/tc3_request, SignedHeaders=content-type;host, ' +
      'Signature=74fee22df05ad8f6a52a0cc88d51fd98b5796e64289e04fe5467a8dc97d613c9',
  )
})
