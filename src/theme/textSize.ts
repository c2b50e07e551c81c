/** More than the smallest size that a browser can be told to draw text in, even for the smallest icon. */
const enlarged = 8

/**
 * The phone's own settings may draw text larger or smaller than told, or none below a certain size: columns that hold words
 * grow with it, and icons, which are text to the browser, stay as large as their boxes. What then finds no room in one line
 * takes two (`.larger-text`).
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
