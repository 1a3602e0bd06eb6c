// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { type Photo, pickPhotos } from '@/common/photos'
import PhotoField from './PhotoField.vue'

vi.mock('@/common/photos')
vi.mock('vant/es', () => ({ Icon: () => null }))
vi.mock('vant/es/icon/style/index', () => ({}))

test('a full field has no room; a photo is replaced in its place, and its copy is given up', async () => {
  // The spy still calls through; its calls count the previews given up.
  const release = vi.spyOn(URL, 'revokeObjectURL')
  const [first, second, other] = ['a', 'b', 'c'].map(name => new File(['x'], name))
  const photos = shallowRef<Photo[]>(['stored.png'])
  const root = document.createElement('div')
  // Stands in for a parent with v-model: without writing the new list back, the field would go on
  // showing the old one.
  const app = createApp(() =>
    h(PhotoField, { modelValue: photos.value, most: 3, 'onUpdate:modelValue': now => (photos.value = now) }),
  )
  app.mount(root)
  async function tap(selector: string, ...picked: File[]) {
    // The answer has to be ready before the click, which is what asks for it.
    vi.mocked(pickPhotos).mockResolvedValueOnce(picked)
    root.querySelector<HTMLElement>(selector)!.click()
    // A timer's turn lets the promises behind the click settle first; only then is there a change
    // for Vue to draw.
    await new Promise(resolve => setTimeout(resolve))
    await nextTick()
  }

  await tap('.empty', first, second)
  // Of three places one is taken by the stored photo, so two may be picked.
  expect(pickPhotos).toHaveBeenLastCalledWith(expect.objectContaining({ most: 2 }))
  expect(photos.value).toEqual(['stored.png', first, second])
  expect(root.querySelector('.empty')).toBeNull()

  // The second image shows `first`. Its address is read before the tap, since the image is
  // replaced by it.
  const copy = root.querySelectorAll('img')[1].src
  await tap('li:nth-child(2) .tile', other)
  expect(photos.value).toEqual(['stored.png', other, second])
  expect(release.mock.calls).toEqual([[copy]])

  await tap('.remove')
  expect(photos.value).toEqual([other, second])
  expect(root.querySelector('.empty')).not.toBeNull()
  app.unmount()
  // One for the replaced photo and two for the files still shown at unmounting; the stored photo
  // has no copy to release.
  expect(release).toHaveBeenCalledTimes(3)
})
