/*
 * Paints a sign-in stamp at the lower left of a photo, with all measures derived from the photo's
 * short side. The layout is computed from the bottom upwards, because the number of wrapped lines
 * decides how high the clock sits.
 */
import type { PaintMark } from './cameraDevice'
import { darkenFoot, drawBar, photoFont, wrapText } from './photoText'
import type { SignStamp } from './signStamp'

/** Returns the painter of a stamp: the coordinates, below them the time in large digits, then the address and the operator. */
export function prepareSignStamp(stamp: SignStamp): PaintMark {
  return (context, width, height) => {
    const side = Math.min(width, height)
    const margin = side / 24
    const size = side / 27
    const line = size * 1.5
    const clock = side / 8.5

    // Text on a canvas is measured in the current font, so the font is set before wrapping.
    context.font = photoFont(size)
    const foot = [...wrapText(context, stamp.address, width - margin * 2), ...wrapText(context, stamp.operator, width - margin * 2)]
    const clockTop = height - margin - foot.length * line - clock * 1.15
    const top = clockTop - line

    darkenFoot(context, width, height, top, margin * 3)
    context.fillStyle = '#ffffff'
    context.textBaseline = 'middle'
    context.fillText(stamp.coordinates, margin, top + line / 2, width - margin * 2)
    // Each y is the middle of a line. With a side of 1080, a height of 1440 and three lines, they
    // are 1245, 1305 and 1365.
    foot.forEach((text, index) => context.fillText(text, margin, height - margin - (foot.length - index - 0.5) * line))

    context.font = photoFont(clock, 600)
    context.fillText(stamp.time, margin, clockTop + clock / 2)
    // Has to be measured before the font changes back to the small one.
    const barLeft = margin + context.measureText(stamp.time).width + margin * 0.6
    drawBar(context, barLeft, clockTop + clock * 0.08, side / 130, clock * 0.8, stamp.tagBorderColor)
    context.font = photoFont(size)
    context.fillText(stamp.date, barLeft + margin * 0.7, clockTop + clock * 0.28)
    context.fillText(stamp.week, barLeft + margin * 0.7, clockTop + clock * 0.72)
  }
}
