/*
 * Runs `storeFile` against a mocked HTTP module, where `request` hands out credentials and
 * `upload` plays the store. Signing is not mocked, so the form fields are read from what `upload`
 * was called with. By default both calls succeed; the tests of failures replace one of the two
 * answers.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { request, upload } from '@/runtime/http'
import { settings } from '@/store/settings'
import { storeFile, uniqueName } from './objectStore'

vi.mock('@/runtime/http')

const photo = new File(['x'], 'image.jpg')
const credentials = { Credentials: { TmpSecretId: 'id', TmpSecretKey: 'secret', Token: 'token' } }

beforeEach(() => {
  // The reset comes first, as it would wipe the answers set below.
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Without a date header the upload is signed by the local clock.
  vi.mocked(request).mockResolvedValue({ status: 200, headers: new Headers(), data: credentials })
  vi.mocked(upload).mockResolvedValue({ statusCode: 200, data: '' })
})

test('two files of one name are stored beside each other, under the links that they got', async () => {
  const links = [await storeFile(photo, 'img/'), await storeFile(photo, 'img/')]
  const keys = vi.mocked(upload).mock.calls.map(([{ fields }]) => fields!.key)
  expect(links).toEqual(keys.map(key => settings.uploadLinkBase + key))
  expect(keys[0]).toMatch(/^img\/\w+\.jpg$/)
  expect(keys[0]).not.toBe(keys[1])
})

test('the form holds its fields in the order that the store signs', async () => {
  await storeFile(photo, 'img/')
  expect(Object.keys(vi.mocked(upload).mock.calls[0][0].fields!).join(' ')).toBe(
    'key policy success_action_status q-sign-algorithm q-ak q-key-time q-signature x-cos-security-token',
  )
})

// The form asks for status 200 on success, so a 204 counts as not stored.
test.each([
  ['refused', () => vi.mocked(upload).mockResolvedValue({ statusCode: 403, data: '' })],
  ['answered without storing', () => vi.mocked(upload).mockResolvedValue({ statusCode: 204, data: '' })],
  ['broken off', () => vi.mocked(upload).mockRejectedValue(new TypeError())],
])('an upload that is %s has no link', async (_, fail) => {
  // Runs here and not while the table is built, since `beforeEach` would reset it.
  fail()
  expect(await storeFile(photo, 'img/')).toBeUndefined()
})

test.each([{}, null, 'garbage'])('nothing is sent without credentials: %o', async data => {
  vi.mocked(request).mockResolvedValue({ status: 200, headers: new Headers(), data })
  expect(await storeFile(photo, 'img/')).toBeUndefined()
  expect(upload).not.toHaveBeenCalled()
})

// In 'x./../y' no dot is followed by word characters up to the end, so nothing of the name,
// slashes included, gets into the key.
test.each([
  ['a.tar.gz', /^\w+\.gz$/],
  ['photo', /^\w+$/],
  ['x./../y', /^\w+$/],
])('%s is stored as %s', (name, stored) => expect(uniqueName(new File([], name))).toMatch(stored))
