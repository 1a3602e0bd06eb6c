/** Pictures that a lost connection left out. They load again once it is back. */
const leftOut = new Set<HTMLImageElement>()

// Neither event bubbles; both are heard on their way down.
document.addEventListener('error', ({ target }) => mark(target, true), true)
document.addEventListener('load', ({ target }) => mark(target, false), true)

function mark(target: EventTarget | null, missing: boolean) {
  if (!(target instanceof HTMLImageElement)) return
  target.toggleAttribute('data-missing', missing)
  if (missing && !navigator.onLine) leftOut.add(target)
}

addEventListener('online', () => {
  leftOut.forEach(picture => picture.setAttribute('src', picture.src))
  leftOut.clear()
})
