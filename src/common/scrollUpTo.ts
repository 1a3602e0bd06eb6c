/**
 * Brings the start of a list back that has left its page at the top; one still on screen stays where it is.
 * The element's `scroll-margin-top` is the room that pinned bars take.
 */
export function scrollUpTo(element: HTMLElement | undefined, scroller: HTMLElement | undefined) {
  if (!element || !scroller) return
  const top = scroller.getBoundingClientRect().top + parseFloat(getComputedStyle(element).scrollMarginTop)
  const hidden = top - element.getBoundingClientRect().top
  if (hidden > 0) scroller.scrollTop -= hidden
}
