/*
 * Draws the pictures of shop windows as SVG text, anew for each call, from the colours and scenes
 * in `looks` and the drawings in `motifs`. The part of the name before the dash chooses between a
 * shop's sign and one of its scenes. An unknown shop or scene yields undefined instead of an
 * error.
 */
import { motifs, strokes } from '../../pictures/motifs'
import { looks } from './looks'

/**
 * By index: the first thing of a scene stands largest, in front.
 */
const places = [
  'translate(430 40) scale(1.5)',
  'translate(310 190) scale(.95) rotate(-6 100 100)',
  'translate(620 210) scale(.8) rotate(8 100 100)',
]

/** A shop's name as it writes it itself, on nothing. */
function signPicture(shop: number) {
  const look = looks[shop]
  return (
    look &&
    `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="72" viewBox="0 0 300 72"><text x="4" y="50" font-size="40" font-weight="800" letter-spacing="2" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif" fill="${look.colours[1]}">${look.scenes[0][0]}</text></svg>`
  )
}

/** "305-1" is the second picture in the window of shop 305. */
export function frontPicture(name: string) {
  // "305" alone means scene 0, and "sign-305" takes its shop from the second part.
  const [shop, number = '0'] = name.split('-')
  if (shop === 'sign') return signPicture(Number(number))
  const look = looks[Number(shop)]
  const scene = look?.scenes[Number(number)]
  if (!scene) return
  const [title, line, things] = scene
  const [light, strong] = look.colours
  const shown = things.split(' ').map(thing => motifs[thing])
  // Places are given before the order is reversed. SVG paints later elements on top, so the first
  // thing keeps the first place and covers the others.
  const drawn = shown
    .map(
      ({ colours, drawing }, index) =>
        `<g transform="${places[index]}" fill="currentColor" color="${colours[0]}">${drawing}</g>`,
    )
    .reverse()
  // The lower circle moves with the scene: its centre is at 90, 210 and 330 for scenes 0, 1 and 2.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="400" viewBox="0 0 750 400"><style>${strokes}text{font-family:PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif;fill:#fff}</style><defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${strong}"/></linearGradient></defs><rect width="750" height="400" fill="url(#ground)"/><g fill="#fff" opacity=".15"><circle cx="580" cy="190" r="180"/><circle cx="${90 + Number(number) * 120}" cy="420" r="110"/></g>${drawn.join('')}<text x="48" y="130" font-size="58" font-weight="700">${title}</text><text x="50" y="182" font-size="26" opacity=".95">${line}</text></svg>`
}
