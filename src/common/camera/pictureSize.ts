interface Size {
  width: number
  height: number
}
interface Area extends Size {
  x: number
  y: number
}

/** Long and short side to request from the camera, by size level: "流畅" (1) to "原画" (5). */
const sides: [number, number][] = [
  [960, 720],
  [1280, 960],
  [1600, 1200],
  [2048, 1536],
  [4096, 3072],
]
// Shortest side that a photo may have, in pixels. A poor camera takes smaller pictures: they are enlarged, so that the watermark is
// readable.
const leastShortSide = 720

const sidesOf = (sizeLevel: number) => sides[sizeLevel - 1] ?? sides[3]

/** Returns the size to request. The camera gives its nearest size; `resizeMode` keeps the browser from cutting the picture. */
export function wishedSize(sizeLevel: number): MediaTrackConstraints & { resizeMode: string } {
  const [width, height] = sidesOf(sizeLevel)
  return { width: { ideal: width }, height: { ideal: height }, resizeMode: 'none' }
}

/** Returns the part of the camera's picture that the frame shows: the middle, cut to the frame's shape. */
export function cropToFrame(width: number, height: number, shape: number, zoom: number): Area {
  const cropWidth = Math.min(width, height * shape) / zoom
  const cropHeight = cropWidth / shape
  return { x: (width - cropWidth) / 2, y: (height - cropHeight) / 2, width: cropWidth, height: cropHeight }
}

export function photoSize(crop: Size, sizeLevel: number): Size {
  const shortSide = Math.min(crop.width, crop.height)
  const wanted = Math.max(leastShortSide, Math.min(shortSide, sidesOf(sizeLevel)[1]))
  return { width: Math.round((crop.width * wanted) / shortSide), height: Math.round((crop.height * wanted) / shortSide) }
}
