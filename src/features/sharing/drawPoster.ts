import { encodeQR } from 'qr'
import { type PosterBoard, type PosterView, posterWidth } from './posterBoard'

/** Pixels across a poster: sharp on a phone and when it is sent on. */
const pixels = 1340

type Brush = CanvasRenderingContext2D
type ViewOf<T extends PosterView['type']> = Extract<PosterView, { type: T }>

async function loadPicture(src: string) {
  const picture = new Image()
  // A picture from elsewhere may only be exported when its server allows it.
  picture.crossOrigin = 'anonymous'
  picture.src = src
  await picture.decode()
  return picture
}

interface Size {
  width: number
  height: number
}

/**
 * How much a picture is enlarged, undistorted: its middle fills the frame, unless more than half of the picture
 * would be lost. Then it is shown whole.
 */
export function zoomFor(picture: Size, frame: Size) {
  const [least, most] = [frame.width / picture.width, frame.height / picture.height].sort((a, b) => a - b)
  return least / most < 0.5 ? least : most
}

function drawPicture(brush: Brush, frame: ViewOf<'image'>, picture: HTMLImageElement) {
  const { naturalWidth, naturalHeight } = picture
  const isRound = (frame.borderRadius ?? 0) * 2 >= frame.width
  const zoom = isRound
    ? Math.max(frame.width / naturalWidth, frame.height / naturalHeight)
    : zoomFor({ width: naturalWidth, height: naturalHeight }, frame)
  const [width, height] = [naturalWidth * zoom, naturalHeight * zoom]
  const left = frame.left + (frame.width - width) / 2
  const top = frame.top + (frame.height - height) / 2
  brush.save()
  brush.beginPath()
  brush.roundRect(frame.left, frame.top, frame.width, frame.height, frame.borderRadius ?? 0)
  // One that is shown whole leaves room in its frame, whose edges stay in line with the others.
  brush.fillStyle = '#f5f5f7'
  if (width < frame.width - 1 || height < frame.height - 1) brush.fill()
  brush.clip()
  brush.drawImage(picture, left, top, width, height)
  brush.restore()
}

/** Breaks a text where a line is full, between any two characters. */
export function breakLines(text: string, width: number, measure: (line: string) => number) {
  return text.split('\n').flatMap(paragraph => {
    const lines = ['']
    for (const sign of paragraph) {
      const line = lines.at(-1)!
      if (line && measure(line + sign) > width) lines.push(sign)
      else lines[lines.length - 1] = line + sign
    }
    return lines
  })
}

function drawText(brush: Brush, view: ViewOf<'text'>) {
  const {
    left,
    top,
    width,
    height,
    text,
    fontSize,
    color = '#1a2033',
    backgroundColor,
    bold,
    lineHeight,
  } = view
  const centred = view.textAlign === 'center'
  if (backgroundColor) {
    brush.fillStyle = backgroundColor
    brush.fillRect(left, top, width, height)
  }
  brush.fillStyle = color
  brush.font = `${bold ? 'bold ' : ''}${fontSize}px ${getComputedStyle(document.body).fontFamily}`
  brush.textBaseline = 'middle'
  brush.textAlign = centred ? 'center' : 'left'
  const start = centred ? left + width / 2 : left
  brush.shadowColor = view.shadow ?? 'transparent'
  // A shadow is measured in pixels, not in the poster's own lengths.
  brush.shadowBlur = 3 * brush.getTransform().a
  // Digits and characters sit a little above the middle that fonts claim.
  const middle = fontSize * 0.07
  if (lineHeight) {
    const lines = breakLines(text, width, line => brush.measureText(line).width)
    lines.forEach((line, row) => brush.fillText(line, start, top + lineHeight * (row + 0.5) + middle))
  } else {
    brush.fillText(text, start, top + height / 2 + middle, width)
  }
  brush.shadowColor = 'transparent'
}

type Box = Omit<ViewOf<'box'>, 'type'>

function drawBox(brush: Brush, { left, top, width, height, borderRadius = 0, color }: Box) {
  brush.fillStyle = color
  brush.beginPath()
  brush.roundRect(left, top, width, height, borderRadius)
  brush.fill()
}

function drawCode(brush: Brush, { left, top, width, height, text }: ViewOf<'qrcode'>) {
  const rows = encodeQR(text, 'raw')
  // Drawn at a pixel to a module and enlarged, since modules side by side would show seams.
  const code = document.createElement('canvas')
  code.width = code.height = rows.length
  const dots = code.getContext('2d')!
  rows.forEach((row, y) => row.forEach((dark, x) => dark && dots.fillRect(x, y, 1, 1)))
  brush.imageSmoothingEnabled = false
  brush.drawImage(code, left, top, width, height)
  brush.imageSmoothingEnabled = true
}

/** Paints a poster. Without one of its pictures it is still good, without any of them it fails. */
export async function drawPoster({
  width = posterWidth,
  height,
  views,
  borderRadius = 16,
  background = '#fff',
}: PosterBoard) {
  const images = views.filter(view => view.type === 'image')
  const loaded = await Promise.allSettled(images.map(view => loadPicture(view.src)))
  if (images.length && loaded.every(({ status }) => status === 'rejected')) {
    throw new Error('The pictures of the poster did not load')
  }
  if (images.some(({ isNeeded }, index) => isNeeded && loaded[index].status === 'rejected')) {
    throw new Error('The main picture of the poster did not load')
  }
  const pictures = new Map(images.map((view, index) => [view, loaded[index]]))

  const canvas = document.createElement('canvas')
  const scale = pixels / width
  canvas.width = pixels
  canvas.height = height * scale
  const brush = canvas.getContext('2d')!
  brush.scale(scale, scale)
  drawBox(brush, { left: 0, top: 0, width, height, borderRadius, color: background })

  for (const view of views) {
    if (view.type === 'text') drawText(brush, view)
    else if (view.type === 'qrcode') drawCode(brush, view)
    else if (view.type === 'box') drawBox(brush, view)
    else {
      const picture = pictures.get(view)
      if (picture?.status === 'fulfilled') drawPicture(brush, view, picture.value)
    }
  }
  const poster = await new Promise<Blob>((resolve, reject) =>
    canvas.toBlob(blob => (blob ? resolve(blob) : reject(new Error('The poster could not be exported')))),
  )
  return { poster, isWhole: loaded.every(({ status }) => status === 'fulfilled') }
}
