/** Lengths of a poster are 1/750 of the phone's width, unless it has a width of its own. */
export const posterWidth = 670

interface Place {
  left: number
  top: number
  width: number
  height: number
}

export type PosterView = Place &
  (
    | {
        type: 'image'
        src: string
        borderRadius?: number
        /** Without it there is no poster; others may be missing. */
        isNeeded?: boolean
      }
    | { type: 'box'; color: string; borderRadius?: number }
    | { type: 'qrcode'; text: string }
    | {
        type: 'text'
        /** One line, in the middle of the height. */
        text: string
        fontSize: number
        /** As many lines as the text takes, from the top; like text on the page with `line-break: anywhere`. */
        lineHeight?: number
        /** What sets light text off from a light ground. */
        shadow?: string
        color?: string
        backgroundColor?: string
        bold?: boolean
        textAlign?: 'center'
      }
  )

/** What a poster shows; later views cover earlier ones. */
export interface PosterBoard {
  width?: number
  height: number
  /** Of the corners. */
  borderRadius?: number
  background?: string
  views: PosterView[]
}
