import { beforeEach, expect, test, vi } from 'vitest'
import { type Component, createApp, h, nextTick } from 'vue'
import { storeFile } from '@/common/objectStore'
import { pickImages } from '@/runtime/device'
import { toast } from '@/runtime/feedback'
import Ci from './Ci.vue'
import CiA from './CiA.vue'
import UploadBox from './UploadBox.vue'

vi.mock('@/common/objectStore')
vi.mock('@/runtime/device')
vi.mock('@/runtime/feedback')

const limit = 5_242_880
const image = (name: string, size = 1) => new File([new Uint8Array(size)], name)

function mount<Methods>(component: Component, props: object = {}) {
  const local = vi.fn()
  const stored = vi.fn()
  const root = document.createElement('div')
  let instance: unknown
  createApp({
    render: () =>
      h(component, {
        ...props,
        ref: (found: unknown) => (instance = found),
        onTemporaryAddress: local,
        onRealAddress: stored,
      }),
  }).mount(root)
  const texts = () => root.textContent
  async function tap(selector: string, picked?: File) {
    vi.mocked(pickImages).mockResolvedValueOnce(picked ? [picked] : [])
    root.querySelector<HTMLElement>(selector)!.click()
    await vi.waitFor(() => expect(pickImages).toHaveBeenCalled())
    await nextTick()
    await nextTick()
  }
  return { ...(instance as Methods), root, texts, tap, local, stored }
}

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(storeFile).mockImplementation(async file => `link/${file.name}`)
})
