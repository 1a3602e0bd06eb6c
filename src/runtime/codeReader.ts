import type { BarcodeDetector } from 'qr/decode.js'

/** Answers the text of the code in a picture. */
export type CodeReader = (image: ImageBitmapSource) => Promise<string | undefined>

type Format = Awaited<ReturnType<typeof BarcodeDetector.getSupportedFormats>>[number]

/** Parcels carry bars, links are QR codes. */
export type CodeKind = 'link' | 'parcel'

const formats: Record<CodeKind, Format[]> = {
  link: ['qr_code'],
  parcel: ['code_128', 'code_39', 'code_93', 'codabar', 'ean_13', 'itf', 'pdf417', 'qr_code'],
}

async function openOwnReader(kind: CodeKind): Promise<CodeReader | undefined> {
  const { BarcodeDetector: Detector } = globalThis as { BarcodeDetector?: typeof BarcodeDetector }
  // Some browsers have the interface and support no format, or not all.
  const known = (await Detector?.getSupportedFormats()) ?? []
  if (!Detector || !formats[kind].every(format => known.includes(format))) return
  const detector = new Detector({ formats: formats[kind] })
  return async image => (await detector.detect(image))[0]?.rawValue
}

async function openQrReader(): Promise<CodeReader> {
  const { BarcodeDetector: Detector } = await import('qr/decode.js')
  const detector = new Detector({ formats: formats.link })
  return async image => (await detector.detect(image))[0]?.rawValue
}

/** Reads codes with what the browser has for it, else with a decoder that is loaded then. */
export async function openCodeReader(kind: CodeKind): Promise<CodeReader> {
  const own = await openOwnReader(kind)
  if (own) return own
  return kind === 'link' ? openQrReader() : (await import('./barReader')).openBarReader()
}
