import type { PointGroup } from 'signature_pad'

export interface PadShape {
  width: number
  height: number
  /** One writes from left to right, otherwise from top to bottom. */
  isAcross: boolean
}

/** The pen draws up to this far around its points. */
const pen = 4

/** What was written on a pad, for its new shape: turned with the page, and smaller where it wouldn't fit. */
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

/** What the values take of a side, with the pen's width. */
function extent(values: number[]) {
  const start = Math.min(...values) - pen
  return { start, length: Math.max(...values) + pen - start }
}

/** Of the room that is left on a side, the same share stays before what is written. */
function mover(ink: { start: number; length: number }, oldSide: number, newSide: number, scale: number) {
  const room = oldSide - ink.length
  const share = room > 0 ? Math.min(1, Math.max(0, ink.start / room)) : 0
  const start = share * (newSide - ink.length * scale)
  return (value: number) => start + (value - ink.start) * scale
}
