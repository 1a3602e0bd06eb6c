/** Lengths of a poster are 1/750 of the phone's width; every poster is as wide as this. */
export const posterWidth = 670

interface Place {
  left: number
  top: number
  width: number
  height: number
}

export type PosterView = Place &
  (
    | { type: 'image'; src: string; borderRadius?: number }
    | { type: 'qrcode'; text: string }
    | {
        type: 'text'
        /** One line, in the middle of the height. */
        text: string
        fontSize: number
        color?: string
        backgroundColor?: string
        bold?: boolean
        textAlign?: 'center'
      }
  )

/** What a poster shows; later views cover earlier ones. */
export interface PosterBoard {
  height: number
  views: PosterView[]
}
