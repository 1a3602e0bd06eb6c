// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { shown } from '@/runtime/feedback'
import { pageKey } from '@/runtime/page'
import type { Page } from '@/runtime/stack'
import { filled } from './checks'
import { useForm } from './useForm'
import FormFields from './FormFields.vue'

vi.mock('vant/es', () => ({ Icon: () => null, Picker: () => null, Popup: () => null }))
vi.mock('vant/es/icon/style/index', () => ({}))
vi.mock('vant/es/picker/style/index', () => ({}))
vi.mock('vant/es/popup/style/index', () => ({}))

function open() {
  const frame = document.createElement('main')
  document.body.replaceChildren(frame)
  const make = () =>
    useForm(
      {
        kind: { value: 'company', label: '类型' },
        name: { value: '', label: '名称', check: filled('请输入名称') },
        tax: { value: '', label: '税号', check: filled('请输入税号') },
        again: { value: '', label: '确认' },
      },
      {
        hides: ({ kind }) => (kind === 'person' ? ['tax'] : []),
        check: ({ name, again }) => ({ again: name === again ? undefined : '不一致' }),
      },
    )
  let form!: ReturnType<typeof make>
  const app = createApp({
    setup() {
      form = make()
      return () => h(FormFields, { form } as never)
    },
  })
  app.provide(pageKey, { frame } as Page).mount(frame)
  const field = (label: string) =>
    [...frame.querySelectorAll('label')].find(({ textContent }) => textContent === label)?.control
  return { form, frame, field }
}

test('nothing is sent before all faults are mended; the first one has the focus', async () => {
  const { form, frame, field } = open()
  const send = vi.fn(async () => {})
  form.values.name = '橙屿'
  expect(frame.textContent).not.toContain('请输入')

  await form.submit(send)
  expect(form.faults).toEqual({ tax: '请输入税号', again: '不一致' })
  expect(shown.toast?.text).toBe('请输入税号')
  expect(document.activeElement).toBe(field('税号'))
  expect(frame.textContent).toContain('请输入税号')

  form.values.kind = 'person'
  form.values.again = '橙屿'
  await nextTick()
  expect(field('税号')).toBeUndefined()
  await form.submit(send)
  expect(send).toHaveBeenCalledOnce()
})

test('a form is sent once at a time, and is free again when that failed', async () => {
  const { form } = open()
  Object.assign(form.values, { kind: 'person', name: 'a', again: 'a' })
  let fail!: (reason: Error) => void
  const send = vi.fn(() => new Promise((_, reject) => (fail = reject)))
  const sent = form.submit(send)
  await form.submit(send)
  expect(send).toHaveBeenCalledOnce()
  expect(form.isBusy).toBe(true)
  fail(new Error('lost'))
  await expect(sent).rejects.toThrow('lost')
  expect(form.isBusy).toBe(false)
  expect(form.values.name).toBe('a')
})

test('a record that comes late leaves what was typed', () => {
  const { form } = open()
  form.values.name = '我的'
  form.fill({ name: '旧的', tax: '91' })
  expect(form.values).toMatchObject({ name: '我的', tax: '91' })
  form.fill({ name: '新的', tax: '92' })
  expect(form.values).toMatchObject({ name: '我的', tax: '92' })
})
