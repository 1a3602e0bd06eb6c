/** Settles when what has been drawn by now is on screen. Measuring it then forces no extra layout. */
export const nextPaint = () => new Promise<void>(resolve => requestAnimationFrame(() => setTimeout(resolve)))

let painted: Promise<void> | undefined
let isPainted = false

/** Whether the start page shows the first screen, until the app has drawn its own. */
const isShownAlready = () => !!globalThis.document?.querySelector('body > .first')

/** Settles when the app's frame is on screen: the first page, drawn with it, would hold it up. */
export const firstPaint = () =>
  (painted ??= (isShownAlready() ? Promise.resolve() : nextPaint()).then(() => void (isPainted = true)))

export const isStarting = () => !isPainted
