const flat = (drawing: string) => drawing.replace(/>\s+</g, '><')

const gradient = ([from, to]: string[]) =>
  `<defs><linearGradient id="ground" x2=".6" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>`

/** A square picture with its soft ground; `url(#ground)` paints it. */
export const frame = (drawing: string, colours: string[], size = 400) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 200 200">${gradient(colours)}${flat(drawing)}</svg>`

/** Width by height. Most of what people upload is square; phones took the others, held upright or across. */
const shapes = [3 / 4, 16 / 9, 9 / 19.5, 1, 1, 1, 2, 1, 1, 1, 3 / 4, 1, 1]

/** A picture that somebody took: its number gives its shape, which the ground fills around the thing in the middle. */
export function photo(number: number, ground: string, thing: string, colours: string[]) {
  const shape = shapes[Math.trunc(number) % shapes.length]
  const width = Math.round(200 * Math.max(1, shape))
  const height = Math.round(200 * Math.max(1, 1 / shape))
  const place = [(200 - width) / 2, (200 - height) / 2]
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * width}" height="${2 * height}" viewBox="${place.join(' ')} ${width} ${height}">${gradient(colours)}<svg x="${place[0]}" y="${place[1]}" width="${width}" height="${height}" viewBox="0 0 200 200" preserveAspectRatio="none"><rect width="200" height="200" fill="url(#ground)"/>${ground}</svg>${flat(thing)}</svg>`
}

/** The number at the end of a picture's name, as in "apple-7". */
export const numberIn = (name: string) => Number(/-(\d{1,6})$/.exec(name)?.[1] ?? 0)
