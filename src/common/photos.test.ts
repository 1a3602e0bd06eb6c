/*
 * Tests picking and storing photos with the device, the feedback and the object store mocked.
 * Picking is judged by the files returned and the toasts, storing by the joined links and the
 * calls of `storeFile`. Links are remembered for each File object, so a test passes the same
 * object twice only where it means a second try.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { pickImages } from '@/runtime/device'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { storeFile } from './objectStore'
import { pickPhotos, storePhotos } from './photos'

vi.mock('./objectStore')
vi.mock('@/runtime/device')
vi.mock('@/runtime/feedback')

const image = (name: string, size = 1) => new File([new Uint8Array(size)], name)

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(storeFile).mockImplementation(async (file, folder) => `${folder}${file.name}`)
})

/**
 * `small` is exactly the limit of 1 MB and still fits; one byte more does not.
 */
const [small, large] = [1024 ** 2, 1024 ** 2 + 1]
// Size is checked before number, so a photo that is too large takes up no place: of [large, small,
// 1, 2] three fit, and the first two of those, at 1 and 2, are kept.
test.each([
  ['that fit', [small, small], [0, 1], []],
  ['too large', [small, large], [0], ['超过文件大小限制，最大1MB']],
  ['too many', [small, 1, 2], [0, 1], ['超出图片数量，只添加了前2张']],
  ['too large', [large, small, 1], [1, 2], ['超过文件大小限制，最大1MB']],
  ['of both kinds', [large, small, 1, 2], [1, 2], ['超过文件大小限制，最大1MB；超出图片数量，只添加了前2张']],
])('of photos %s, %j, the user gets %j and hears %j', async (_kind, sizes, kept, said) => {
  const files = sizes.map(size => image('a', size))
  vi.mocked(pickImages).mockResolvedValue(files)
  expect(await pickPhotos({ most: 2, largest: small })).toEqual(kept.map(index => files[index]))
  expect(vi.mocked(toast).mock.calls.map(([text]) => text)).toEqual(said)
})

// `most` stays 1 in both rows, so `ofSeveral` alone changes the words.
test.each([
  [{}, '文件过大'],
  [{ ofSeveral: true }, '超过文件大小限制，最大1MB'],
])('one photo that is too large, picked with %j, is refused with %s', async (options, said) => {
  vi.mocked(pickImages).mockResolvedValue([image('a', large)])
  expect(await pickPhotos({ largest: small, ...options })).toEqual([])
  expect(toast).toHaveBeenCalledExactlyOnceWith(said)
})

test('stored and picked photos keep their order; what is stored is not sent again', async () => {
  expect(await storePhotos(['old.png', image('a.png'), 'older.png', image('b.png')])).toBe(
    'old.png,img/a.png,older.png,img/b.png',
  )
  // Forgets the calls only; the mocked store keeps its implementation.
  vi.clearAllMocks()
  expect(await storePhotos(['old.png'])).toBe('old.png')
  expect(await storePhotos([])).toBe('')
  expect(storeFile).not.toHaveBeenCalled()
  expect(showLoading).not.toHaveBeenCalled()
})

test('when one fails there are no links; the next try sends that one alone', async () => {
  const photos = ['a', 'b', 'c'].map(name => image(name))
  // Files are sent in order, so 'a' gets the first answer, 'b' the failure, and 'c' falls back to
  // the implementation from `beforeEach`.
  vi.mocked(storeFile).mockResolvedValueOnce('img/a').mockResolvedValueOnce(undefined)
  expect(await storePhotos(photos)).toBeUndefined()
  expect(toast).toHaveBeenCalledExactlyOnceWith('上传失败,请联系平台')
  expect(hideLoading).toHaveBeenCalledOnce()
  vi.mocked(storeFile).mockClear()
  expect(await storePhotos(photos)).toBe('img/a,img/b,img/c')
  expect(storeFile).toHaveBeenCalledExactlyOnceWith(photos[1], 'img/')
})
