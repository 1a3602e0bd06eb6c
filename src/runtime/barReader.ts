/*
 * Decodes barcodes with the WebAssembly build of ZXing: each picture is drawn on a canvas, and its
 * raw pixels go to the decoder, which returns at most one symbol.
 */
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import decoder from 'zxing-wasm/reader/zxing_reader.wasm?url'
import type { CodeReader } from './codeReader'

async function pixels(image: ImageBitmapSource) {
  const bitmap = await createImageBitmap(image)
  const { width, height } = bitmap
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width, height })
  const brush = canvas.getContext('2d', { willReadFrequently: true })!
  brush.drawImage(bitmap, 0, 0)
  bitmap.close()
  return brush.getImageData(0, 0, width, height)
}

/** Reads codes of all kinds where the browser can't. */
export async function openBarReader(): Promise<CodeReader> {
  // Awaiting the module here makes a failed load reject the opening, not the first read.
  await prepareZXingModule({ overrides: { locateFile: () => decoder }, fireImmediately: true })
  return async image => (await readBarcodes(await pixels(image), { maxNumberOfSymbols: 1 }))[0]?.text
}
