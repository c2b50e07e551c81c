/**
 * Factor by which icons are drawn too large and then scaled back. Even the smallest icon is then drawn larger than any minimum text
 * size to which a browser can be set.
 */
const enlarged = 8

/**
 * Adapts the styles to the phone's own text settings. A phone may draw text larger or smaller than the styles say, or never below a
 * certain size. Columns of words grow with larger text (`--text-size`). Icons, which are text to the browser, stay as large as their
 * boxes. If text is much larger, some parts use two lines instead of one (`.larger-text`).
 */
export function followTextSize(): void {
  const probe = document.createElement('span')
  probe.textContent = '字'.repeat(10)
  document.body.append(probe)
  const widthOf = (size: number, width: string) => {
    probe.style.cssText = `position:absolute;visibility:hidden;white-space:nowrap;font-size:${size}px;width:${width}`
    return probe.getBoundingClientRect().width
  }
  const growthOf = (size: number) => widthOf(size, 'auto') / widthOf(size, '10em')
  const scale = widthOf(15, 'auto') / (10 * 15)
  const isAsTold = Math.abs(growthOf(10) - 1) < 0.02
  const iconScale = 1 / (enlarged * growthOf(10 * enlarged))
  probe.remove()
  const { style, classList } = document.documentElement
  if (scale > 1.02) style.setProperty('--text-size', scale.toFixed(2))
  classList.toggle('larger-text', scale > 1.1)
  if (isAsTold) return
  style.setProperty('--icon-size', `${enlarged}em`)
  style.setProperty('--icon-transform', `scale(${iconScale.toFixed(4)})`)
}
