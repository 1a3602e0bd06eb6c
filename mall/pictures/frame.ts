/** A square picture with its soft ground; `url(#ground)` paints it. */
export const frame = (drawing: string, [from, to]: string[], size = 400) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 200 200"><defs><linearGradient id="ground" x2=".6" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>${drawing.replace(/>\s+</g, '><')}</svg>`

/** The number at the end of a picture's name, as in "apple-7". */
export const numberIn = (name: string) => Number(/-(\d{1,6})$/.exec(name)?.[1] ?? 0)
