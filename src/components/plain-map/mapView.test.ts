import { expect, test } from 'vitest'
import { metresPerPixel, offsetFrom, scaleAt } from './mapView'

const middle = { longitude: 120.15, latitude: 30.27 }

test('a place lies as many metres away on the map as on the ground', () => {
  // A thousandth of a degree is 111 m to the north, and less to the east.
  const { x, y } = offsetFrom(middle, { longitude: 120.151, latitude: 30.271 }, 16)
  const pixel = metresPerPixel(middle.latitude, 16)
  expect(-y * pixel).toBeCloseTo(111.3, 0)
  expect(x * pixel).toBeCloseTo(96.1, 0)
})

test.each([
  [13, '1公里'],
  [14, '500米'],
  [15, '200米'],
  [16, '100米'],
])('the scale at zoom %i is a round length: %s', (zoom, text) => {
  expect(scaleAt(middle.latitude, zoom).text).toBe(text)
})
