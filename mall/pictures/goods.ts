import { frame, numberIn } from './frame'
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

/** "apple-7" is the seventh way to picture an apple. */
export function goodsPicture(name: string) {
  const [kind] = name.split('-')
  const motif = motifs[kind]
  if (!motif) return
  const seed = numberIn(name)
  const of = <T>(choices: T[]) => choices[seed % choices.length]
  return frame(
    `<style>${strokes}</style><rect width="200" height="200" fill="url(#ground)"/>${of(scenes)}
    <g transform="translate(-12 -14) scale(1.12)" fill="currentColor" color="${of(motif.colours)}"><ellipse cx="100" cy="158" rx="52" ry="7" fill="#000" opacity=".08"/>${motif.drawing}</g>`,
    of(grounds).split(' '),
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
