import { effectScope, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { useDrawnPicture } from './useDrawnPicture'

test('the browser keeps no picture that has been replaced, or whose page is left, even while it is drawn', async () => {
  const kept = new Set<string>()
  const create = vi.spyOn(URL, 'createObjectURL').mockImplementation(() => {
    const address = `blob:${create.mock.calls.length}`
    kept.add(address)
    return address
  })
  vi.spyOn(URL, 'revokeObjectURL').mockImplementation(address => void kept.delete(address))

  const page = effectScope()
  const { picture, address } = page.run(useDrawnPicture)!
  for (const text of ['first', 'second']) {
    picture.value = new Blob([text])
    await nextTick()
    expect([...kept]).toEqual([address.value])
  }
  page.stop()
  picture.value = new Blob(['late'])
  await nextTick()
  expect(kept.size).toBe(0)
})
