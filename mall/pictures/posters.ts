/*
 * Builds a table of SVG markup strings once, when the module loads, and hands them out by name.
 * The site pictures are spread in first, so one lookup serves both sets, and a key written here
 * wins over the same key there. The two licences share a template, while the other pictures are
 * written out whole. Words go into the markup as they stand, so a `&` or `<` in them must be
 * written as an entity.
 */
import { motifs, strokes } from './motifs'
import { sitePictures } from './site'

/**
 * Goes bare into a `<g>` tag, whose texts inherit it. The middle anchor makes `x` the centre of a
 * line, not its start.
 */
const font = 'font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif" text-anchor="middle"'

/**
 * Lines stand 56 apart from y 250, so two fall at 250 and 306. A fifth would land at 474 and run
 * into the fixed notice at 480.
 */
const licence = (title: string, lines: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="560" viewBox="0 0 800 560"><rect width="800" height="560" fill="#fdf8ec"/><rect x="24" y="24" width="752" height="512" fill="none" stroke="#c9a14a" stroke-width="6"/><rect x="36" y="36" width="728" height="488" fill="none" stroke="#c9a14a" stroke-width="1.5"/><g ${font} fill="#333"><text x="400" y="150" font-size="48" letter-spacing="6">${title}</text>${lines.map((line, index) => `<text x="400" y="${250 + index * 56}" font-size="26">${line}</text>`).join('')}<text x="400" y="480" font-size="22" fill="#c0392b">样张 · 仅供本地演示</text></g></svg>`

/**
 * `currentColor` takes the group's `color`, which is how a drawing is tinted from outside. In
 * `recommendation` the shift by 485 and 60 puts the drawing's point 100,100 at 585,160, the centre
 * of the white circle. `browser-hint` has no ground of its own, so its white arrow and words need
 * a darker page behind them.
 */
const posters: Record<string, string> = {
  ...sitePictures,
  'business-licence': licence('营业执照', ['名称：橙屿网络科技有限公司', '经营范围：网上商品销售及平台服务']),
  'telecom-licence': licence('增值电信业务经营许可证', [
    '公司名称：橙屿网络科技有限公司',
    '业务种类：信息服务业务',
  ]),
  newcomer: `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="320" viewBox="0 0 750 320"><style>${strokes}</style><rect width="750" height="320" fill="#e8452c"/><circle cx="600" cy="160" r="190" fill="#ffc94d" opacity=".35"/><g ${font} fill="#fff"><text x="250" y="140" font-size="58" font-weight="700">新人见面礼</text><text x="250" y="200" font-size="28">注册即得签到积分</text></g><g transform="translate(455 22) scale(1.35)" fill="currentColor" color="#ffb03a">${motifs.pouch.drawing}</g></svg>`,
  recommendation: `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="320" viewBox="0 0 750 320"><style>${strokes}</style><rect width="750" height="320" fill="#fdeeeb"/><circle cx="585" cy="160" r="120" fill="#fff"/><g ${font} fill="#d81e06"><text x="250" y="150" font-size="48" font-weight="700">猜你喜欢</text><text x="250" y="206" font-size="26">推荐由你做主</text></g><g transform="translate(485 60)" fill="currentColor" color="#e8452c">${motifs.pouch.drawing}</g></svg>`,
  'friend-logo': `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="180" viewBox="0 0 750 180"><rect width="750" height="180" fill="#fff"/><g ${font}><text x="375" y="90" font-size="46" font-weight="700" letter-spacing="8" fill="#d81e06">橙屿商城</text><text x="375" y="138" font-size="24" letter-spacing="4" fill="#75787f">好物成屿，随时上岸</text></g></svg>`,
  'browser-hint': `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1334" viewBox="0 0 750 1334"><path d="M430 330Q640 300 668 110m-46 46 46-60 34 68" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round" stroke-dasharray="2 0"/><g ${font} fill="#fff"><text x="330" y="420" font-size="40">点击右上角 ···</text><text x="330" y="486" font-size="40">选择“在浏览器打开”</text></g></svg>`,
}

/**
 * A name without a picture gives undefined, which the `Record` type doesn't show.
 */
export const posterPicture = (name: string) => posters[name]
