import { encodeQR } from 'qr'
import { type PosterBoard, type PosterView, posterWidth } from './posterBoard'

/** Pixels to a unit: sharp on a phone and when it is sent on. */
const scale = 2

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

/** Fills the view with the middle of the picture, undistorted. */
function drawPicture(brush: Brush, view: ViewOf<'image'>, picture: HTMLImageElement) {
  const { left, top, width, height, borderRadius = 0 } = view
  const { naturalWidth, naturalHeight } = picture
  const zoom = Math.max(width / naturalWidth, height / naturalHeight)
  const [seenWidth, seenHeight] = [width / zoom, height / zoom]
  brush.save()
  brush.beginPath()
  brush.roundRect(left, top, width, height, borderRadius)
  brush.clip()
  brush.drawImage(
    picture,
    (naturalWidth - seenWidth) / 2,
    (naturalHeight - seenHeight) / 2,
    seenWidth,
    seenHeight,
    left,
    top,
    width,
    height,
  )
  brush.restore()
}

function drawText(brush: Brush, view: ViewOf<'text'>) {
  const { left, top, width, height, text, fontSize, color = '#1a2033', backgroundColor, bold } = view
  const centred = view.textAlign === 'center'
  if (backgroundColor) {
    brush.fillStyle = backgroundColor
    brush.fillRect(left, top, width, height)
  }
  brush.fillStyle = color
  brush.font = `${bold ? 'bold ' : ''}${fontSize}px ${getComputedStyle(document.body).fontFamily}`
  brush.textBaseline = 'middle'
  brush.textAlign = centred ? 'center' : 'left'
  // Digits and characters sit a little above the middle that fonts claim.
  const middle = top + height / 2 + fontSize * 0.07
  brush.fillText(text, centred ? left + width / 2 : left, middle, width)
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
export async function drawPoster({ height, views }: PosterBoard) {
  const images = views.filter(view => view.type === 'image')
  const loaded = await Promise.allSettled(images.map(view => loadPicture(view.src)))
  if (images.length && loaded.every(({ status }) => status === 'rejected')) {
    throw new Error('The pictures of the poster did not load')
  }
  const pictures = new Map(images.map((view, index) => [view, loaded[index]]))

  const canvas = document.createElement('canvas')
  canvas.width = posterWidth * scale
  canvas.height = height * scale
  const brush = canvas.getContext('2d')!
  brush.scale(scale, scale)
  brush.fillStyle = '#fff'
  brush.roundRect(0, 0, posterWidth, height, 16)
  brush.fill()

  for (const view of views) {
    if (view.type === 'text') drawText(brush, view)
    else if (view.type === 'qrcode') drawCode(brush, view)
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
