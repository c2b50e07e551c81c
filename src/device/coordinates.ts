/**
 * Shifts a position by metres north and east, which polynomials and sine waves yield from its
 * distance to 105° east and 35° north, and then turns these metres into degrees.
 */
export interface Coordinates {
  longitude: number
  latitude: number
}

// The ellipsoid in the formula for the coordinates of Chinese maps.
const axis = 6378245
const eccentricity = 0.00669342162296594

const { PI, abs, cos, sin, sqrt } = Math
/**
 * Each part adds two thirds of its amplitude times a sine: [20, 2] at x = 0.5 gives 20 * sin(PI /
 * 2) * 2 / 3, about 13.33.
 */
const wave = (x: number, parts: [amplitude: number, period: number][]) =>
  parts.reduce((sum, [amplitude, period]) => sum + (amplitude * sin((x * 2 * PI) / period) * 2) / 3, 0)

/** Converts satellite coordinates (WGS-84) to coordinates of Chinese maps (GCJ-02). Places far from China keep their coordinates. */
export function toChineseMap({ longitude, latitude }: Coordinates): Coordinates {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271) return { longitude, latitude }
  const x = longitude - 105
  const y = latitude - 35
  // Depends on the longitude alone, yet enters both sums.
  const ripple = wave(x, [
    [20, 1 / 3],
    [20, 1],
  ])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ripple +
    wave(y, [
      [20, 2],
      [40, 6],
      [160, 24],
      [320, 60],
    ])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ripple +
    wave(x, [
      [20, 2],
      [40, 6],
      [150, 24],
      [300, 60],
    ])
  const angle = (latitude * PI) / 180
  const flatness = 1 - eccentricity * sin(angle) ** 2
  // Metres are divided by the ellipsoid's radii at this latitude; `cos(angle)` accounts for the
  // circles of latitude shrinking towards the pole.
  return {
    longitude: longitude + (east * 180) / ((axis / sqrt(flatness)) * cos(angle) * PI),
    latitude: latitude + (north * 180) / (((axis * (1 - eccentricity)) / (flatness * sqrt(flatness))) * PI),
  }
}
