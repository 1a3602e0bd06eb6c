const opensKeyboard =
  'textarea, select, [contenteditable], input:not([type=checkbox], [type=radio], [type=button])'

/** Moves the keyboard's and the screen reader's place without scrolling and without opening the phone's keyboard. */
export function moveFocus(to: Element | null | undefined, otherwise?: HTMLElement) {
  const isUsable = to instanceof HTMLElement && to !== document.body && !to.matches(opensKeyboard)
  const target = isUsable ? to : otherwise
  target?.focus({ preventScroll: true })
}

/** The dialogs that are open, a sheet among them. */
export function openDialogs() {
  const all = document.querySelectorAll<HTMLElement>('[role="dialog"]')
  return [...all].filter(dialog => dialog.style.display !== 'none')
}
