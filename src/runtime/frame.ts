/** Tells the page that embeds this one, if it is of this origin. Answers whether there is such a page at all. */
export function tellFrame(message: object, origin: string) {
  if (window.parent === window) return false
  window.parent.postMessage(JSON.stringify(message), origin)
  return true
}
