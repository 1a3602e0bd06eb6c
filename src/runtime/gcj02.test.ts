import { expect, test } from 'vitest'
import { toGcj02 } from './gcj02'

test.each([
  ['Beijing', [39.915, 116.404], [39.91640428150164, 116.41024449916938]],
  ['outside China', [35.68, 139.76], [35.68, 139.76]],
])('%s', (_, [latitude, longitude], [north, east]) => {
  const position = toGcj02({ latitude, longitude })
  expect(position.latitude).toBeCloseTo(north, 9)
  expect(position.longitude).toBeCloseTo(east, 9)
})
