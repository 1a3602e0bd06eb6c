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

function loadAgain(picture: HTMLImageElement) {
  const { src } = picture
  // An iPhone takes no notice of an address that the picture has already.
  picture.removeAttribute('src')
  picture.src = src
}

/** Nobody hears of pictures that get lost while their page is covered: they load again when it is back. */
export function mendPictures(page: HTMLElement) {
  for (const picture of page.querySelectorAll('img')) {
    if (picture.src && picture.complete && !picture.naturalWidth) loadAgain(picture)
  }
}

addEventListener('online', () => {
  leftOut.forEach(loadAgain)
  leftOut.clear()
})
