/** How much larger than told the phone draws all text, by its own settings: columns that hold words grow with it. */
export function followTextSize(): void {
  const probe = document.createElement('span')
  probe.textContent = '字'.repeat(10)
  probe.style.cssText = 'position:absolute;visibility:hidden;white-space:nowrap'
  document.body.append(probe)
  const scale = probe.getBoundingClientRect().width / (10 * 15)
  probe.remove()
  if (scale > 1.02) document.documentElement.style.setProperty('--text-size', scale.toFixed(2))
}
