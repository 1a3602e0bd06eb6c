import type { PosterBoard, PosterView } from '@/features/sharing/posterBoard'
import type { TextBox } from './greeting'

interface Greeting {
  stage: HTMLElement
  wallpaper: { src: string; left: number; top: number; width: number; height: number }
  avatar: string
  date: { day: string; month: string }
  boxes: TextBox[]
  title: string
  link: string
}

/** The same as in the styles of GreetingText.vue. */
const light = { color: '#fff', shadow: 'rgb(0 0 0 / 45%)' }

/** The poster as it stands on the screen: what it shows, where the user has put it. */
export function greetingBoard(greeting: Greeting): PosterBoard {
  const { stage, wallpaper, avatar, date, boxes, title, link } = greeting
  const edge = stage.getBoundingClientRect()
  const at = (part: string) => {
    const { left, top, width, height } = stage.querySelector(`[data-part="${part}"]`)!.getBoundingClientRect()
    return { left: left - edge.left, top: top - edge.top, width, height }
  }
  const shown = boxes.filter(({ isshow, value }) => isshow && value.trim())
  return {
    width: edge.width,
    height: edge.height,
    borderRadius: 0,
    views: [
      { type: 'image', ...wallpaper, isNeeded: true },
      { type: 'image', src: avatar, ...at('avatar'), borderRadius: 25 },
      { type: 'text', text: date.day, ...at('day'), fontSize: 40, bold: true, ...light },
      { type: 'text', text: date.month, ...at('month'), fontSize: 14, ...light },
      ...shown.map(({ ID, value, size, color }): PosterView => {
        const place = at(`text-${ID}`)
        // The browser measures a little finer than the canvas: a line that just fits must not break.
        const width = place.width + 1
        return {
          type: 'text',
          text: value,
          ...place,
          width,
          fontSize: size,
          lineHeight: size * 1.4,
          ...light,
          color,
        }
      }),
      { type: 'box', color: '#fff', ...at('card'), borderRadius: 10 },
      { type: 'text', text: title, ...at('title'), fontSize: 12, textAlign: 'center' },
      { type: 'qrcode', text: link, ...at('code') },
    ],
  }
}
