/**
 * At a desk the mouse is the finger: the kit's wheels, previews and pull-down areas know touches only.
 * A real finger sends its own, and no pointer of the kind "mouse".
 */
export function touchWithMouse(): void {
  // A touch belongs to the element that it began on, wherever it moves.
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
  // Pictures would follow the mouse and end the touch.
  addEventListener('dragstart', (event) => event.preventDefault())
}
