import { expect, test, vi } from 'vitest'
import { upload } from '@/runtime/http'
import { uploadToImageHost } from './imageHost'

vi.mock('@/runtime/http')

test.each([
  ['{"state":"success","url":"http://host/share/1.png"}', 'http://host/share/1.png'],
  ['{"state":"full","url":""}', undefined],
  ['<html>', undefined],
])('the image host answers %s', async (data, link) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.mocked(upload).mockResolvedValue({ statusCode: 200, data })
  expect(await uploadToImageHost(new File([], '1.png'), 'share', { user: 'test' })).toBe(link)
  expect(vi.mocked(upload).mock.lastCall![0].fields).toEqual({
    AppId: 'orbmart',
    path: 'share',
    user: 'test',
  })
})
