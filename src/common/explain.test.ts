// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { dialog } from '@/runtime/feedback'
import { explainOnce } from './explain'

vi.mock('@/runtime/feedback')

test('a notice that was closed is shown again, one that was agreed to is not; each kind has its own', async () => {
  // The first dialog is closed and the later ones agreed to: camera is asked twice, its third
  // answer comes from storage, and record is asked once, which makes three dialogs for four
  // answers.
  vi.mocked(dialog).mockResolvedValueOnce(false).mockResolvedValue(true)
  const answers = []
  for (const kind of ['camera', 'camera', 'camera', 'record'] as const) answers.push(await explainOnce(kind))
  expect(answers).toEqual([false, true, true, true])
  expect(dialog).toHaveBeenCalledTimes(3)
})
