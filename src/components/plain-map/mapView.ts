import type { Coordinates } from '@/device/coordinates'

const { PI, cos, log, tan } = Math
const equator = 40075017
/** Of the whole earth at that zoom. */
const worldWidth = (zoom: number) => 256 * 2 ** zoom
const northing = (latitude: number) => log(tan(PI / 4 + (latitude * PI) / 360)) / (2 * PI)

/** Where a place lies on the screen, in pixels to the right of and below the middle of the map. */
export function offsetFrom(middle: Coordinates, { longitude, latitude }: Coordinates, zoom: number): { x: number; y: number } {
  const width = worldWidth(zoom)
  return { x: ((longitude - middle.longitude) / 360) * width, y: (northing(middle.latitude) - northing(latitude)) * width }
}

export const metresPerPixel = (latitude: number, zoom: number) => (equator * cos((latitude * PI) / 180)) / worldWidth(zoom)

const roundLengths = [20, 50, 100, 200, 500, 1000, 2000, 5000]

/** The longest round length whose bar isn't longer than 80 px. */
export function scaleAt(latitude: number, zoom: number): { text: string; width: number } {
  const pixel = metresPerPixel(latitude, zoom)
  const metres = roundLengths.filter((length) => length / pixel <= 80).pop() ?? roundLengths[0]
  return { text: metres < 1000 ? `${metres}米` : `${metres / 1000}公里`, width: metres / pixel }
}
