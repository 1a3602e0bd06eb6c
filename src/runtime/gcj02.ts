/** Positions are gcj02, the coordinates that maps in China are drawn in. */
export interface Position {
  latitude: number
  longitude: number
}

const { PI, abs, cos, sin, sqrt } = Math
const earthRadius = 6378245
const flattening = 0.00669342162296594323

/** Two waves of the distortion. */
const waves = (strong: number, weak: number, strongAngle: number, weakAngle: number) =>
  ((strong * sin(strongAngle * PI) + weak * sin(weakAngle * PI)) * 2) / 3

/** What satellites measure (WGS-84), as maps in China show it; elsewhere nothing changes. */
export function toGcj02({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271) {
    return { latitude, longitude }
  }
  const x = longitude - 105
  const y = latitude - 35
  const common = 0.1 * x * y + waves(20, 20, 6 * x, 2 * x)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.2 * sqrt(abs(x)) +
    common +
    waves(20, 40, y, y / 3) +
    waves(160, 320, y / 12, y / 30)
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * sqrt(abs(x)) +
    common +
    waves(20, 40, x, x / 3) +
    waves(150, 300, x / 12, x / 30)

  const angle = (latitude / 180) * PI
  const bend = 1 - flattening * sin(angle) ** 2
  const metresNorth = ((earthRadius * (1 - flattening)) / bend ** 1.5 / 180) * PI
  const metresEast = ((earthRadius / sqrt(bend)) * cos(angle) * PI) / 180
  return { latitude: latitude + north / metresNorth, longitude: longitude + east / metresEast }
}
