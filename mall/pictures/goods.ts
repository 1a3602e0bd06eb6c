import { frame, photo } from './frame'
import { motifs, strokes } from './motifs'

const grounds = [
  '#fff4ea #ffe0cb',
  '#eef7f3 #d3ebe2',
  '#f1f3fd #d9e0fa',
  '#fdf6e0 #fbe6b2',
  '#fdeef0 #f9d6dc',
  '#f3f0ea #e3dccf',
]

/** Ways to set the thing into the picture, so that ten apples are not one picture ten times. */
const scenes = [
  '<circle cx="100" cy="98" r="80" fill="#fff" opacity=".45"/>',
  '<path d="M0 146q50-16 100 0t100 0v54H0z" fill="#fff" opacity=".55"/>',
  '<circle cx="176" cy="24" r="64" fill="#fff" opacity=".4"/><circle cx="14" cy="176" r="40" fill="#fff" opacity=".4"/>',
  '<rect x="22" y="158" width="156" height="24" rx="12" fill="#fff" opacity=".75"/>',
]

const light =
  '<defs><radialGradient id="shadow"><stop stop-opacity=".26"/><stop offset="1" stop-opacity="0"/></radialGradient><radialGradient id="light" cx=".22" cy=".16" r=".8"><stop stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>'

const place = (x: number, y: number, scale: number) =>
  `<use href="#thing" transform="translate(${x} ${y}) scale(${scale})"/>`

const captions = (x: number, y: number, lines: string[]) =>
  lines
    .map(
      (line, row) =>
        `<g transform="translate(${x} ${y + row * 25})"><rect width="66" height="19" rx="9.5" fill="#fff" opacity=".85"/><text x="33" y="13.5" text-anchor="middle" font-size="10.5" fill="#4a3b33" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif">${line}</text></g>`,
    )
    .join('')

/**
 * How an item is shown: whole, closer, three of it, in its description with what speaks for it, and with room
 * around it for places that cut the edges off.
 */
const views = [
  place(0, 2, 1),
  place(-92, -62, 1.6),
  place(-14, 62, 0.55) + place(44, 62, 0.55) + place(102, 62, 0.55),
  place(-10, 40, 0.66) + captions(122, 66, ['官方认证', '品质保证', '售后无忧']),
  place(76, 44, 0.66) + place(8, 20, 0.36) + captions(12, 94, ['真实拍摄', '细节清楚']),
  place(24, 24, 0.76),
]

/** "apple-7" is the seventh apple, "apple-7-2" its third picture, and "hoodie-7-2-9dbb8f" shows it in this colour. */
export function goodsPicture(name: string) {
  const [kind, item = '0', view = '0', shade = ''] = name.split('-')
  const motif = motifs[kind]
  if (!motif) return
  const seed = Number(item) || 0
  const look = Number(view) || 0
  const of = <T>(choices: T[], step = 0) => choices[Math.trunc(seed + step) % choices.length]
  return photo(
    seed + look,
    `${light}${of(scenes, look)}<rect width="200" height="200" fill="url(#light)"/>`,
    `<style>${strokes}</style><defs><g id="thing" fill="currentColor" color="${/^[\da-f]{6}$/.test(shade) ? `#${shade}` : of(motif.colours)}"><ellipse cx="100" cy="157" rx="64" ry="11" fill="url(#shadow)"/>${motif.drawing}</g></defs>${views[look] ?? views[0]}`,
    of(grounds, look).split(' '),
  )
}

/** The thing alone on a coloured disc, for categories and entries; a number sets two of a kind apart. */
export function iconPicture(name: string) {
  const [kind, number = '0'] = name.split('-')
  const motif = motifs[kind]
  if (!motif) return
  const seed = Number(number) || 0
  const letters = [...kind].reduce((sum, letter) => sum + letter.charCodeAt(0), 0)
  const ground = grounds[(letters + seed) % grounds.length]
  return frame(
    `<style>${strokes}</style><circle cx="100" cy="100" r="98" fill="url(#ground)"/><g transform="translate(16 14) scale(.84)" fill="currentColor" color="${motif.colours[seed % motif.colours.length]}">${motif.drawing}</g>`,
    ground.split(' '),
    120,
  )
}
