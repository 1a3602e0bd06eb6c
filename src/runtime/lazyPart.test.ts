// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, ref } from 'vue'
import { shown } from './feedback'
import { lazyPart } from './lazyPart'

test('a part that could not be fetched says so, and comes at the next tap', async () => {
  const Part = defineComponent({
    props: { show: Boolean },
    setup: props => () => h('p', props.show ? 'open' : 'closed'),
  })
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue({ default: Part })
  vi.stubGlobal('fetch', vi.fn().mockRejectedValue(new Error('offline')))
  const Lazy = lazyPart(load)
  const open = ref(false)
  const place = document.createElement('div')
  createApp(() =>
    h(Lazy, { show: open.value, 'onUpdate:show': (show: boolean) => (open.value = show) }),
  ).mount(place)
  expect(load).not.toHaveBeenCalled()

  open.value = true
  await vi.waitFor(() => expect(open.value).toBe(false))
  expect(shown.toast?.text).toContain('加载失败')

  open.value = true
  await vi.waitFor(() => expect(place.textContent).toBe('open'))
  open.value = false
  await nextTick()
  expect(place.textContent).toBe('closed')
  expect(load).toHaveBeenCalledTimes(2)
})
