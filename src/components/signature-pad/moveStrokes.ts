import type { PointGroup } from 'signature_pad'

export interface PadShape {
  width: number
  height: number
  /** The user writes from left to right, otherwise from top to bottom. */
  isAcross: boolean
}

/** Margin around the points of the strokes, in pixels. Strokes extend beyond their points, because the pen has a width. */
const pen = 4

/** Returns the strokes for a new shape of the pad: turned with the page, and smaller if they wouldn't fit. */
export function moveStrokes(strokes: PointGroup[], from: PadShape, to: PadShape): PointGroup[] {
  const isTurned = from.isAcross !== to.isAcross
  const turned = strokes.map((stroke) => ({
    ...stroke,
    points: stroke.points.map(({ x, y, ...point }) => {
      if (!isTurned) return { ...point, x, y }
      return to.isAcross ? { ...point, x: y, y: from.width - x } : { ...point, x: from.height - y, y: x }
    }),
  }))

  const points = turned.reduce<{ x: number; y: number }[]>((all, stroke) => all.concat(stroke.points), [])
  const across = extent(points.map(({ x }) => x))
  const down = extent(points.map(({ y }) => y))
  const scale = Math.min(1, to.width / across.length, to.height / down.length)
  const moveX = mover(across, isTurned ? from.height : from.width, to.width, scale)
  const moveY = mover(down, isTurned ? from.width : from.height, to.height, scale)

  return turned.map((stroke) => ({
    ...stroke,
    minWidth: stroke.minWidth * scale,
    maxWidth: stroke.maxWidth * scale,
    points: stroke.points.map((point) => ({ ...point, x: moveX(point.x), y: moveY(point.y) })),
  }))
}

/** Returns start and length of the range that the coordinates cover, with the margin `pen` at both ends. */
function extent(values: number[]) {
  const start = Math.min(...values) - pen
  return { start, length: Math.max(...values) + pen - start }
}

/**
 * Returns a function that converts a coordinate to the new width or height of the pad. The strokes keep their place: a signature in
 * the middle stays in the middle.
 */
function mover(ink: { start: number; length: number }, oldSide: number, newSide: number, scale: number) {
  const room = oldSide - ink.length
  const share = room > 0 ? Math.min(1, Math.max(0, ink.start / room)) : 0
  const start = share * (newSide - ink.length * scale)
  return (value: number) => start + (value - ink.start) * scale
}
