const typedInto = 'input, textarea, [contenteditable="true"]'

/** Least height of a keyboard in px. The row of suggestions above the keys is lower. */
const leastKeyboard = 100

/** Time in ms in which a keyboard opens or closes. */
const keyboardMs = 500

/**
 * Keeps the focused field in sight when the keyboard shrinks the view. If the user closes the keyboard and the field keeps the
 * focus, the field gets the event `keyboardclose`.
 */
export function keepFocusInSight(): void {
  const view = window.visualViewport ?? window
  const heightNow = () => window.visualViewport?.height ?? window.innerHeight
  let height = heightNow()
  /** Field that has kept the focus since the height was read. */
  let keeper: Element | null = null
  let nextLook: ReturnType<typeof setTimeout>

  function followLater() {
    clearTimeout(nextLook)
    nextLook = setTimeout(follow, keyboardMs)
  }

  function follow() {
    // A zoomed page stays where the user has moved it, and its visible part doesn't tell how high the keyboard is.
    const isZoomed = (window.visualViewport?.scale ?? 1) > 1.01
    // Brings the page's bar back onto the screen: an iPhone pushes the whole page up to show a field above the keyboard.
    if (!isZoomed) window.scrollTo(0, 0)
    const newHeight = isZoomed ? height : heightNow()
    const field = document.activeElement?.matches(typedInto) ? document.activeElement : null
    // Some keyboards cover the page instead of shrinking it: the app then takes the height that is left. Without a field in focus this
    // height doesn't count, because an iPhone may still report a keyboard that has closed, or the keyboard of another app.
    if (field) document.documentElement.style.setProperty('--view-height', `${newHeight}px`)
    else document.documentElement.style.removeProperty('--view-height')
    const shrunk = newHeight < height
    // No event if the phone closes the keyboard because the app goes to the background: the window has lost the focus by then.
    const hasClosed = newHeight - height > leastKeyboard && field === keeper && document.hasFocus()
    if (hasClosed) field?.dispatchEvent(new Event('keyboardclose'))
    // Keeps looking while a field has the focus: WebKit sends no `focusout` for a field that disappears with its page or sheet.
    if (field || keeper) followLater()
    height = newHeight
    keeper = field
    if (shrunk && field) requestAnimationFrame(() => field.scrollIntoView({ block: 'center' }))
  }

  view.addEventListener('resize', follow)
  view.addEventListener('scroll', follow)
  // An iPhone may report its keyboard before the height has changed, or not at all.
  addEventListener('focusin', followLater)
  addEventListener('focusout', () => {
    keeper = null
    followLater()
  })
}

const playedControls = ['button', 'checkbox', 'link', 'option', 'radio', 'switch', 'tab'].map((role) => `[role=${role}]`).join()

/**
 * Lets Enter and the space bar tap elements that are no real controls, but have the role of one, such as `role="button"` or
 * `role="tab"`. On a link the space bar still scrolls the page.
 */
export function tapByKeys(): void {
  addEventListener('keydown', (event) => {
    const control = event.target as HTMLElement
    const taps = event.key === 'Enter' || (event.key === ' ' && !control.matches('[role=link]'))
    if (!taps || event.defaultPrevented || !control.matches(playedControls) || control.matches('a[href], button, input')) return
    event.preventDefault()
    control.click()
  })
}
