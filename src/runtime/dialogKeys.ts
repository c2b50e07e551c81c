import { closeNewest } from './backKey'

const reachable = 'a[href], button, input, select, textarea, [tabindex]'

/** Open dialogs and menus, the newest last, each with the element that had the focus before. */
const open: { dialog: HTMLElement; opener: Element | null }[] = []
let usesKeys = false

/**
 * Keeps the focus within the open dialog for users of a keyboard. Escape closes the dialog, and the focus returns to the element that
 * had the focus before.
 */
export function moveInDialogsByKeys(): void {
  addEventListener('pointerdown', () => (usesKeys = false), true)
  // Hears the key before the kit's dialogs do: otherwise one press of Escape would close two dialogs.
  addEventListener(
    'keydown',
    (event) => {
      usesKeys = true
      if (event.isComposing) return
      if (event.key === 'Escape' ? closeNewest() : event.key === 'Tab' && stayWithin(event.shiftKey)) {
        event.preventDefault()
        event.stopPropagation()
      }
    },
    true,
  )
}

export function dialogOpens(dialog: HTMLElement, opener: Element | null): void {
  open.push({ dialog, opener })
}

export function dialogCloses(dialog: HTMLElement): void {
  const position = open.findIndex((other) => other.dialog === dialog)
  if (position < 0) return
  const [{ opener }] = open.splice(position, 1) as [(typeof open)[number]]
  const isLost = document.activeElement === document.body || dialog.contains(document.activeElement)
  if (usesKeys && isLost) (opener as HTMLElement | null)?.focus()
}

const isSeen = (element: HTMLElement) => element.getClientRects().length > 0 && getComputedStyle(element).visibility === 'visible'

/**
 * Keeps the focus in the newest dialog when the user presses Tab: after the last control comes the first, and with Shift the other way
 * round. Returns false if the browser may move the focus itself.
 */
function stayWithin(backwards: boolean): boolean {
  const newest = open.filter(({ dialog }) => isSeen(dialog)).pop()
  if (!newest) return false
  const { dialog } = newest
  const controls = [...dialog.querySelectorAll<HTMLElement>(reachable)].filter(
    (control) => control.tabIndex >= 0 && !control.matches(':disabled') && isSeen(control),
  )
  const [first, last] = [controls[0] ?? dialog, controls[controls.length - 1] ?? dialog]
  const focused = document.activeElement
  if (dialog.contains(focused) && focused !== (backwards ? first : last) && !(backwards && focused === dialog)) return false
  ;(backwards ? last : first).focus()
  return true
}
