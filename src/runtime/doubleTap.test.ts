// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import './doubleTap'

const heard = vi.fn()
const [buy, pay] = ['买', '付'].map(name => {
  const button = document.createElement('button')
  button.append(name)
  button.addEventListener('click', () => heard(name))
  document.body.append(button)
  return button
})

/**
 * The module under test remembers its last tap between tests, so this clock only runs forward.
 */
let time = 0
function tap(button: Element, after: number, { x = 200, pointerType = 'touch' } = {}) {
  time += after
  const place = { bubbles: true, clientX: x, clientY: 800, detail: 1 }
  const down = new PointerEvent('pointerdown', { ...place, pointerType })
  Object.defineProperty(down, 'timeStamp', { value: time })
  button.dispatchEvent(down)
  button.dispatchEvent(new MouseEvent('click', place))
}

beforeEach(() => {
  heard.mockClear()
  // Ten seconds exceed the 400 ms limit, so this tap on buy counts as a first one.
  tap(buy, 10_000)
})

// A stray tap doesn't become the last tap: both pay taps, 150 and 300 ms after buy, are measured
// against buy and dropped. The one at 900 ms counts.
test('of a double tap only the first finds a button that gives way to another', () => {
  tap(pay, 150)
  tap(pay, 150)
  expect(heard.mock.calls).toEqual([['买']])
  tap(pay, 600)
  expect(heard.mock.calls).toEqual([['买'], ['付']])
})

// The second pay tap comes 600 ms after buy, beyond 400, and is heard.
test('who goes on tapping is heard again', () => {
  tap(pay, 300)
  tap(pay, 300)
  expect(heard.mock.calls).toEqual([['买'], ['付']])
})

test.each([
  ['the same button', () => tap(buy, 150), '买'],
  ['another place', () => tap(pay, 150, { x: 300 }), '付'],
  ['a mouse', () => tap(pay, 150, { pointerType: 'mouse' }), '付'],
])('quick taps on %s all count', (_name, again, name) => {
  again()
  expect(heard.mock.calls).toEqual([['买'], [name]])
})
