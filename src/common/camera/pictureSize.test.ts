/*
 * Checks with worked numbers how a centred part is cut from the camera's picture and how that part
 * is then scaled to a size level.
 */
import { expect, test } from 'vitest'
import { cropToFrame, photoSize } from './pictureSize'

test.each([
  ['upright frame, picture across', [1920, 1080], 3 / 4, 1, { x: 555, y: 0, width: 810, height: 1080 }],
  ['frame and picture across', [1920, 1080], 4 / 3, 1, { x: 240, y: 0, width: 1440, height: 1080 }],
  ['upright picture, zoomed in', [1080, 1920], 3 / 4, 2, { x: 270, y: 600, width: 540, height: 720 }],
])('%s: the picture is cut, never stretched', (_, [width, height], shape, zoom, crop) => {
  expect(cropToFrame(width, height, shape, zoom)).toEqual(crop)
})

// At level 1 the short side 3072 becomes 720, so 4096 becomes 960; a short side of 360 is raised
// to the minimum of 720.
test.each([
  [{ width: 3072, height: 4096 }, 5, { width: 3072, height: 4096 }],
  [{ width: 3072, height: 4096 }, 1, { width: 720, height: 960 }],
  [{ width: 810, height: 1080 }, 4, { width: 810, height: 1080 }],
  [{ width: 360, height: 480 }, 4, { width: 720, height: 960 }],
])('%j at level %i', (crop, level, size) => {
  expect(photoSize(crop, level)).toEqual(size)
})
