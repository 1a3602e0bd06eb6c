let painted: Promise<void> | undefined

/** Settles when the app's frame is on screen: the first page, drawn with it, would hold it up. */
export function firstPaint() {
  return (painted ??= new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve))))
}
