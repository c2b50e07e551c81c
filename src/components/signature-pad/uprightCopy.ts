/**
 * Returns an upright copy: a signature written from top to bottom reads from left to right. JPEG has no transparency, so the
 * background is white.
 */
export function uprightCopy(written: HTMLCanvasElement, isAcross: boolean): HTMLCanvasElement {
  const copy = document.createElement('canvas')
  copy.width = isAcross ? written.width : written.height
  copy.height = isAcross ? written.height : written.width
  const brush = copy.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, copy.width, copy.height)
  if (!isAcross) {
    brush.translate(0, copy.height)
    brush.rotate(-Math.PI / 2)
  }
  brush.drawImage(written, 0, 0)
  return copy
}
