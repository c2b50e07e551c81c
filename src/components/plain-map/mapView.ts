import type { Coordinates } from '@/device/coordinates'

const { PI, cos, log, tan } = Math
const equator = 40075017
/** Width of the whole earth in pixels, at this zoom. */
const worldWidth = (zoom: number) => 256 * 2 ** zoom
const northing = (latitude: number) => log(tan(PI / 4 + (latitude * PI) / 360)) / (2 * PI)

/** Returns the position of a place on the screen, in pixels to the right of and below the middle of the map. */
export function offsetFrom(middle: Coordinates, { longitude, latitude }: Coordinates, zoom: number): { x: number; y: number } {
  const width = worldWidth(zoom)
  return { x: ((longitude - middle.longitude) / 360) * width, y: (northing(middle.latitude) - northing(latitude)) * width }
}

export const metresPerPixel = (latitude: number, zoom: number) => (equator * cos((latitude * PI) / 180)) / worldWidth(zoom)

const roundLengths = [20, 50, 100, 200, 500, 1000, 2000, 5000]

/** Returns the map's scale bar: the longest round length, such as 200 metres, that is at most 80 px wide. */
export function scaleAt(latitude: number, zoom: number): { text: string; width: number } {
  const pixel = metresPerPixel(latitude, zoom)
  const metres = roundLengths.filter((length) => length / pixel <= 80).pop() ?? roundLengths[0]
  return { text: metres < 1000 ? `${metres}米` : `${metres / 1000}公里`, width: metres / pixel }
}
