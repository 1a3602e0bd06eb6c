/**
 * Builds the entries of five tabs without any request: each icon is drawn as SVG text and packed
 * into a data address. One outline serves a tab both at rest and open, since the name that is
 * asked for decides the colours.
 */
const outlines = {
  home: '<path d="M8 22 24 8l16 14v17a2 2 0 0 1-2 2H10a2 2 0 0 1-2-2z"/><path d="M19 41V29h10v12"/>',
  service:
    '<rect x="8" y="8" width="13" height="13" rx="3"/><rect x="27" y="8" width="13" height="13" rx="6.5"/><rect x="8" y="27" width="13" height="13" rx="3"/><rect x="27" y="27" width="13" height="13" rx="3"/>',
  activity:
    '<path d="M9 22h30v17a2 2 0 0 1-2 2H11a2 2 0 0 1-2-2zM6 14h36v8H6zM24 14v27"/><path d="M24 14c-4-9-13-8-11-3 1 2 5 3 11 3zm0 0c4-9 13-8 11-3-1 2-5 3-11 3z"/>',
  message:
    '<path d="M24 8c10 0 17 6 17 14s-7 14-17 14c-2 0-4 0-6-1l-8 5 2-9c-3-2-5-6-5-9 0-8 7-14 17-14z"/><path d="M17 22h.1M24 22h.1M31 22h.1"/>',
  mine: '<circle cx="24" cy="16" r="8"/><path d="M8 41c1-9 7-14 16-14s15 5 16 14z"/>',
}

/** "home" is the icon at rest, "home-on" the one of the open tab. */
export function tabIcon(name: string) {
  // "home" and "home-on" both find the outline of "home". The cast admits that a name may have
  // none, and then the function returns undefined.
  const outline = outlines[name.replace('-on', '') as keyof typeof outlines] as string | undefined
  const colours = name.endsWith('-on') ? 'fill="#ffe3dc" stroke="#d81e06"' : 'fill="none" stroke="#6b6b70"'
  return (
    outline &&
    `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48" ${colours} stroke-width="3" stroke-linecap="round" stroke-linejoin="round">${outline}</svg>`
  )
}

/**
 * The `#` of the colours must be encoded, or it would cut the address short. The `!` holds as long
 * as each key of ownTabs has an outline.
 */
const address = (name: string) => `data:image/svg+xml,${encodeURIComponent(tabIcon(name)!)}`

/** The tabs of a phone that the server has never answered. */
export const ownTabs = Object.entries({
  home: '首页',
  service: '服务',
  activity: '活动',
  message: '消息',
  mine: '我的',
}).map(([icon, name]) => ({
  name,
  icon: address(icon),
  an_icon: address(`${icon}-on`),
  is_choice: true,
}))
