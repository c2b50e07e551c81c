const typedInto = 'input, textarea, [contenteditable="true"]'

/** The keyboard shrinks the view: whatever is being typed into must stay in sight. */
export function keepFocusInSight(): void {
  const view = window.visualViewport ?? window
  let height = window.innerHeight
  view.addEventListener('resize', () => {
    const newHeight = window.visualViewport?.height ?? window.innerHeight
    // Where the keyboard covers the page instead of shrinking it, the app takes the height that is left.
    document.documentElement.style.setProperty('--view-height', `${newHeight}px`)
    const shrunk = newHeight < height
    height = newHeight
    const field = document.activeElement
    if (shrunk && field?.matches(typedInto)) requestAnimationFrame(() => field.scrollIntoView({ block: 'center' }))
  })
}
