const typedInto = 'input, textarea, [contenteditable="true"]'

/** Least height of a keyboard in px. The row of suggestions above the keys is lower. */
const leastKeyboard = 100

/**
 * Keeps the focused field in sight when the keyboard shrinks the view. If the user closes the keyboard and the field keeps the
 * focus, the field gets the event `keyboardclose`.
 */
export function keepFocusInSight(): void {
  const view = window.visualViewport ?? window
  let height = window.innerHeight
  view.addEventListener('resize', () => {
    const newHeight = window.visualViewport?.height ?? window.innerHeight
    // Some keyboards cover the page instead of shrinking it: the app then takes the height that is left.
    document.documentElement.style.setProperty('--view-height', `${newHeight}px`)
    const shrunk = newHeight < height
    const field = document.activeElement
    // No event if the phone closes the keyboard because the app goes to the background: the window has lost the focus by then.
    if (newHeight - height > leastKeyboard && document.hasFocus()) field?.dispatchEvent(new Event('keyboardclose'))
    height = newHeight
    if (shrunk && field?.matches(typedInto)) requestAnimationFrame(() => field.scrollIntoView({ block: 'center' }))
  })
}

const playedControls = ['button', 'checkbox', 'link', 'option', 'radio', 'switch', 'tab'].map((role) => `[role=${role}]`).join()

/** Lets Enter and the space bar tap elements that only have the role of a control. On a link the space bar scrolls the page. */
export function tapByKeys(): void {
  addEventListener('keydown', (event) => {
    const control = event.target as HTMLElement
    const taps = event.key === 'Enter' || (event.key === ' ' && !control.matches('[role=link]'))
    if (!taps || event.defaultPrevented || !control.matches(playedControls) || control.matches('a[href], button, input')) return
    event.preventDefault()
    control.click()
  })
}
