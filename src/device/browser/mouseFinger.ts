/**
 * Turns mouse events into touches, for users at a desk: the wheels of pickers, picture previews and pulling down a page only react to
 * touches. Real fingers aren't affected, because their pointer events don't have the type "mouse".
 */
export function touchWithMouse(): void {
  // A touch belongs to the element on which it began, wherever the finger moves.
  let touched: EventTarget | null = null

  function touch(type: string, { clientX, clientY, pageX, pageY, screenX, screenY }: PointerEvent) {
    const point = { identifier: 0, target: touched, clientX, clientY, pageX, pageY, screenX, screenY }
    const touches = ['touchstart', 'touchmove'].includes(type) ? [point] : []
    const event = new Event(type, { bubbles: true, cancelable: true })
    touched!.dispatchEvent(Object.assign(event, { touches, targetTouches: touches, changedTouches: [point] }))
  }

  function end(type: string, event: PointerEvent) {
    if (touched) touch(type, event)
    touched = null
  }

  addEventListener(
    'pointerdown',
    (event) => {
      if (event.pointerType !== 'mouse' || event.button) return
      touched = event.target
      touch('touchstart', event)
    },
    true,
  )
  addEventListener('pointermove', (event) => touched && touch('touchmove', event), true)
  addEventListener('pointerup', (event) => end('touchend', event), true)
  addEventListener('pointercancel', (event) => end('touchcancel', event), true)
  // Otherwise the mouse would drag pictures, which would end the touch.
  addEventListener('dragstart', (event) => event.preventDefault())
}
