import type { BarcodeDetector } from 'qr/decode.js'

/** Answers the text of the QR code in a picture. */
export type CodeReader = (image: ImageBitmapSource) => Promise<string | undefined>

/** Reads QR codes with what the browser has for it, else with a decoder that is loaded then. */
export async function openCodeReader(): Promise<CodeReader> {
  const { BarcodeDetector: own } = globalThis as { BarcodeDetector?: typeof BarcodeDetector }
  // Some browsers have the interface and support no format.
  const formats = await own?.getSupportedFormats()
  const Detector = own && formats?.includes('qr_code') ? own : (await import('qr/decode.js')).BarcodeDetector
  const detector = new Detector({ formats: ['qr_code'] })
  return async image => (await detector.detect(image))[0]?.rawValue
}
