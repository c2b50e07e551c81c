/*
 * Checks the conversion against fixed results for three Chinese cities and one place outside the
 * converted area.
 */
import { expect, test } from 'vitest'
import { toChineseMap } from './coordinates'

test.each([
  ['Beijing', [116.3912, 39.9073], [116.397441, 39.908701]],
  ['Hangzhou', [120.1551, 30.2741], [120.159794, 30.271771]],
  ['Ürümqi', [87.6, 43.8], [87.602839, 43.801212]],
  ['Paris, which no Chinese map shifts', [2.3522, 48.8566], [2.3522, 48.8566]],
])('a satellite position in %s', (_place, [longitude, latitude], [shownLongitude, shownLatitude]) => {
  const shown = toChineseMap({ longitude: longitude!, latitude: latitude! })
  // Five digits allow a difference below 0.000005 degrees, about half a metre.
  expect(shown.longitude).toBeCloseTo(shownLongitude!, 5)
  expect(shown.latitude).toBeCloseTo(shownLatitude!, 5)
})
