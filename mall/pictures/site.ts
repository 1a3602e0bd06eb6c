/*
 * Composes the web site's logo and its wide banners as SVG strings, made once at load. Each banner
 * passes its words, a space-separated list of motif names and two ground colours to `wide`, which
 * pairs the names with `places` by position. The logo is resized by replacing its exact width and
 * height text, so that text must stay the same in the mark.
 */
import { logo } from './marks'
import { motifs, strokes } from './motifs'

/**
 * Sets no anchor, since the logo's name starts at x 116, just right of its 96 wide mark.
 */
const font = 'font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"'

/** Left, top, size and turn of each thing around the words. */
const places = [
  [300, 250, 1.5, -8],
  [1290, 240, 1.5, 8],
  [60, 60, 1.4, 6],
  [1560, 50, 1.5, -6],
  [390, 20, 1, 10],
  [1300, 10, 1, -10],
]

/** A picture for a wide window. The words stand in the middle, so that a phone may cut the sides off. */
function wide(title: string, line: string, things: string, [from, to]: string[]) {
  // Order decides position: the first name takes the first place. Fewer than six names leave
  // places empty; a seventh would find no place and throw.
  const around = things.split(' ').map((name, index) => {
    const [x, y, size, turn] = places[index]
    const { colours, drawing } = motifs[name]
    // Transforms apply from right to left: turn about 100,100, then scale, then move. For the
    // first place the point 100,100 stays put, becomes 150,150 and ends at 450,400.
    return `<g transform="translate(${x} ${y}) scale(${size}) rotate(${turn} 100 100)" fill="currentColor" color="${colours[0]}">${drawing}</g>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1920" height="600" viewBox="0 0 1920 600" ${font}><style>${strokes}</style><defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="1920" height="600" fill="url(#ground)"/><g fill="#fff" opacity=".14"><circle cx="960" cy="300" r="420"/><circle cx="960" cy="300" r="620"/></g>${around.join('')}<g fill="#fff" text-anchor="middle"><text x="960" y="300" font-size="104" font-weight="800">${title}</text><text x="960" y="384" font-size="44">${line}</text></g></svg>`
}

/** The pictures of the web site. */
export const sitePictures: Record<string, string> = {
  'site-logo': `<svg xmlns="http://www.w3.org/2000/svg" width="296" height="96" viewBox="0 0 296 96" ${font}>${logo.replace('width="400" height="400"', 'width="96" height="96"')}<text x="116" y="64" font-size="44" font-weight="800" fill="#d81e06">橙屿商城</text></svg>`,
  site: wide(
    '好物，从橙屿上岸',
    '产地鲜果 · 品质家电 · 到家服务',
    'strawberry headphones teapot plant lemon bear',
    ['#ff9a52', '#e0371a'],
  ),
  snacks: wide('橙屿补给站', '零食饮料第二件半价', 'cookie icecream chocolate candy noodles milk', [
    '#ff9db0',
    '#e85b7d',
  ]),
  harvest: wide('从产地到餐桌', '每一份鲜果都有来处', 'grape mango tomato orange pear lemon', [
    '#8fcf8a',
    '#3f9a6b',
  ]),
}
