// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { type Component, createApp, h, nextTick, shallowRef } from 'vue'
import { storeFile } from '@/common/objectStore'
import { pickImages } from '@/runtime/device'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import Ci from './Ci.vue'
import CiA from './CiA.vue'
import UploadBox from './UploadBox.vue'

vi.mock('@/common/objectStore')
vi.mock('@/runtime/device')
vi.mock('@/runtime/feedback')

const limit = 5_242_880
const image = (name: string, size = 1) => new File([new Uint8Array(size)], name)

function mount<Methods>(component: Component, props: object = {}, slot?: () => string) {
  const local = vi.fn()
  const stored = vi.fn()
  const view = shallowRef<Methods>()
  const root = document.createElement('div')
  const listeners = { onTemporaryAddress: local, onRealAddress: stored }
  const app = createApp(() => h(component, { ...props, ...listeners, ref: view }, slot))
  app.mount(root)

  /** Taps an element and picks an image there. */
  async function pick(selector: string, file: File) {
    vi.mocked(pickImages).mockResolvedValueOnce([file])
    root.querySelector<HTMLElement>(selector)!.click()
    await new Promise(resolve => setTimeout(resolve))
  }
  return { app, root, view: view.value!, pick, local, stored }
}

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(storeFile).mockImplementation(async file => `link/${file.name}`)
})

const mountCi = (usebutton: boolean) =>
  mount<InstanceType<typeof Ci>>(Ci, { opts: { filesize: limit, usebutton } }, () => 'tap')

test('an image of the largest size is kept, one byte more is refused and the kept one stays', async () => {
  const ci = mountCi(true)
  await ci.pick('button', image('first.png'))
  await ci.pick('button', image('largest.png', limit))
  await ci.pick('button', image('larger.png', limit + 1))
  expect(toast).toHaveBeenCalledExactlyOnceWith('文件过大')
  expect(ci.local).toHaveBeenCalledTimes(2)
  expect(storeFile).not.toHaveBeenCalled()

  await ci.view.superUpload()
  await ci.view.superUpload()
  expect(ci.stored.mock.calls).toEqual([['link/largest.png']])
})

test('an image that could not be stored is kept for the next try', async () => {
  const ci = mountCi(true)
  await ci.pick('button', image('a.png'))
  vi.mocked(storeFile).mockResolvedValueOnce(undefined)
  expect(await ci.view.superUpload()).toBe(false)
  expect(toast).toHaveBeenCalledExactlyOnceWith('上传失败,请联系平台')
  expect(await ci.view.superUpload()).toBe(true)
  expect(ci.stored).toHaveBeenCalledExactlyOnceWith('link/a.png')
})

test('without deferral an image is stored as soon as it is picked, and the user sees how that goes', async () => {
  const ci = mountCi(false)
  vi.mocked(storeFile).mockResolvedValueOnce(undefined)
  await ci.pick('button', image('a.png'))
  expect(showLoading).toHaveBeenCalledOnce()
  expect(toast).toHaveBeenCalledExactlyOnceWith('上传失败,请联系平台')
  await ci.pick('button', image('a.png'))
  expect(ci.stored).toHaveBeenCalledExactlyOnceWith('link/a.png')
  expect(ci.local).not.toHaveBeenCalled()
})

test('the upload box shows a button or its image, and has nothing to store before a pick', async () => {
  expect(mount(UploadBox).root.textContent).toContain('上传图片')
  const box = mount<InstanceType<typeof UploadBox>>(UploadBox, { src: 'http://host/a.png' })
  expect(box.root.querySelector('img')!.src).toBe('http://host/a.png')
  expect(await box.view.isure()).toBe(true)
  expect(box.stored).not.toHaveBeenCalled()
  expect(toast).not.toHaveBeenCalled()

  await box.pick('button', image('b.png'))
  expect(box.local).toHaveBeenCalledOnce()
  await box.view.isure()
  expect(box.stored).toHaveBeenCalledExactlyOnceWith('link/b.png')
})

const mountGrid = (props: object) => mount<InstanceType<typeof CiA>>(CiA, props)

test('a grid of one image replaces it and gives up the old local copy', async () => {
  const release = vi.spyOn(URL, 'revokeObjectURL')
  const grid = mountGrid({})
  await grid.pick('.tile', image('a.png'))
  expect(grid.root.textContent).not.toContain('上传图片')
  await grid.pick('.tile', image('b.png'))
  await grid.view.surefun()
  expect(grid.stored).toHaveBeenCalledExactlyOnceWith('link/b.png')
  grid.app.unmount()
  expect(release.mock.calls).toEqual(grid.local.mock.calls)
})

test('a full grid hides its button until an image is removed', async () => {
  const grid = mountGrid({ capacity: 2 })
  for (const name of ['a.png', 'b.png']) await grid.pick('li:last-child .tile', image(name))
  expect(grid.root.textContent).not.toContain('上传图片')
  grid.root.querySelector<HTMLElement>('.remove')!.click()
  await nextTick()
  expect(grid.root.textContent).toContain('上传图片')
  expect(grid.local).toHaveBeenLastCalledWith('')
  expect(grid.view.fileLists.map(({ file }) => file.name)).toEqual(['b.png'])
})

test('a run in which one image fails gives no links; the next run stores all anew', async () => {
  const grid = mountGrid({ capacity: 3 })
  for (const name of ['a', 'b', 'c']) await grid.pick('li:last-child .tile', image(name))
  vi.mocked(storeFile).mockResolvedValueOnce('link/a').mockResolvedValueOnce(undefined)
  expect(await grid.view.surefun()).toBe(false)
  expect(toast).toHaveBeenCalledExactlyOnceWith('上传失败,请联系平台')
  expect(hideLoading).toHaveBeenCalledOnce()
  expect(grid.stored).not.toHaveBeenCalled()
  expect(await grid.view.surefun()).toBe(true)
  expect(grid.stored).toHaveBeenCalledExactlyOnceWith('link/a,link/b,link/c')
})

test.each([
  [[], '没有上传文件'],
  [[image('a', 10)], undefined],
  [[image('a', 10), image('b', 11)], '超过文件大小限制'],
])('the checks before a run of %o say %s', async (images, reason) => {
  const grid = mountGrid({ capacity: 2, filesize: 10 })
  for (const file of images) await grid.pick('li:last-child .tile', file)
  expect(await grid.view.surefun()).toBe(!reason)
  expect(vi.mocked(toast).mock.lastCall?.[0]).toBe(reason)
  expect(storeFile).toHaveBeenCalledTimes(reason ? 0 : images.length)
})
