/** A text on the poster. */
export interface TextBox {
  ID: number
  color: string
  /** Pixels. */
  size: number
  /** Not yet deleted. */
  isshow: boolean
  value: string
}

const [smallest, largest, step] = [10, 120, 2]

const newBox = (ID: number): TextBox => ({ ID, color: '#fff', size: 18, isshow: true, value: '' })

export const firstBoxes = () => [newBox(1)]

export const withBox = (boxes: TextBox[]) => [...boxes, newBox(boxes.at(-1)!.ID + 1)]

/** The last text that is shown stays. A deleted one keeps its number from coming again. */
export function withoutBox(boxes: TextBox[], ID: number) {
  const isLast = boxes.filter(({ isshow }) => isshow).length < 2
  return isLast ? boxes : boxes.map(box => (box.ID === ID ? { ...box, isshow: false } : box))
}

export const resized = (size: number, direction: 1 | -1) =>
  Math.min(largest, Math.max(smallest, size + direction * step))

export interface Area {
  width: number
  height: number
}

/** Where the background lies: its size is that of the screen's width times `zoom`. */
export interface Place {
  left: number
  top: number
  zoom: number
}

export const zoomedHeight = (picture: Area, screen: Area, zoom: number) =>
  (screen.width * zoom * picture.height) / picture.width

/** A picture nearly as high as the screen fills it; others are shown whole, as wide as the screen. */
export function firstPlace(picture: Area, screen: Area): Place {
  const filling = screen.height / zoomedHeight(picture, screen, 1)
  const zoom = filling > 1 && filling < 1.5 ? filling : 1
  return {
    zoom,
    left: (screen.width * (1 - zoom)) / 2,
    top: (screen.height - zoomedHeight(picture, screen, zoom)) / 2,
  }
}

const between = (value: number, a: number, b: number) =>
  Math.min(Math.max(a, b), Math.max(Math.min(a, b), value))

/** The nearest place at which a picture neither leaves the screen nor leaves room that it could fill. */
export function kept({ left, top, zoom }: Place, picture: Area, screen: Area): Place {
  const wanted = between(zoom, 1, 5)
  return {
    zoom: wanted,
    left: between(left, 0, screen.width * (1 - wanted)),
    top: between(top, 0, screen.height - zoomedHeight(picture, screen, wanted)),
  }
}

/** Enlarges around a point of the screen, which keeps showing the same spot of the picture. */
export function zoomedAt({ left, top, zoom }: Place, factor: number, x: number, y: number): Place {
  const wanted = between(zoom * factor, 1, 5)
  const real = wanted / zoom
  return { zoom: wanted, left: x - (x - left) * real, top: y - (y - top) * real }
}
