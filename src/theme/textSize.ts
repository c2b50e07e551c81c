/**
 * The phone's own settings may draw text larger or smaller than told: columns that hold words grow with it,
 * and icons, which are text to the browser, stay as large as their boxes.
 */
export function followTextSize(): void {
  const probe = document.createElement('span')
  probe.textContent = '字'.repeat(10)
  probe.style.cssText = 'position:absolute;visibility:hidden;white-space:nowrap'
  document.body.append(probe)
  const drawn = probe.getBoundingClientRect().width
  probe.style.width = '10em'
  const told = probe.getBoundingClientRect().width
  probe.remove()
  const { style } = document.documentElement
  const scale = drawn / (10 * 15)
  if (scale > 1.02) style.setProperty('--text-size', scale.toFixed(2))
  if (Math.abs(drawn / told - 1) > 0.02) style.setProperty('--icon-size', `${(told / drawn).toFixed(3)}em`)
}
