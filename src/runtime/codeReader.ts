import type { BarcodeDetector } from 'qr/decode.js'

/** Reads QR codes with what the browser has for it, else with a decoder that is loaded then. */
export async function openCodeReader() {
  const { BarcodeDetector: own } = globalThis as { BarcodeDetector?: typeof BarcodeDetector }
  // Some browsers have the interface and support no format.
  const formats = await own?.getSupportedFormats()
  const Detector = own && formats?.includes('qr_code') ? own : (await import('qr/decode.js')).BarcodeDetector
  const detector = new Detector({ formats: ['qr_code'] })
  return async (image: ImageBitmapSource) => (await detector.detect(image))[0]?.rawValue
}
