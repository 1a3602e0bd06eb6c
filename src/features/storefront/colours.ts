import { contrast } from '@/common/contrast'

const brush = () => document.createElement('canvas').getContext('2d')!
let reader: CanvasRenderingContext2D | undefined

/** A colour that a shop wrote, as "#rrggbb"; nothing when it is none, or lets through what lies behind. */
export function readColour(text?: string | null): string | undefined {
  if (!text?.trim()) return
  reader ??= brush()
  // What it can't read leaves the brush as it is.
  const [one, other] = ['#000000', '#ffffff'].map(before => {
    reader!.fillStyle = before
    reader!.fillStyle = text
    return reader!.fillStyle
  })
  return one === other && one.startsWith('#') ? one : undefined
}

const ink = '#222326'

/** The wanted colour where it can be read on its ground, else black or white. */
export function readable(wanted: string | undefined, ground: string) {
  if (wanted && contrast(wanted, ground) >= 4.5) return wanted
  return contrast(ink, ground) >= 4.5 ? ink : '#ffffff'
}
