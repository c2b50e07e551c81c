import { closeNewest } from './backKey'

const reachable = 'a[href], button, input, select, textarea, [tabindex]'

/** The dialogs and menus that are open, the newest last, each with what had the focus before. */
const open: { dialog: HTMLElement; opener: Element | null }[] = []
let usesKeys = false

/** Whoever uses keys stays within a dialog while it is open, leaves it with Escape, and is then back where he was. */
export function moveInDialogsByKeys(): void {
  addEventListener('pointerdown', () => (usesKeys = false), true)
  // The kit's dialogs would listen too, and one press close two.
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

/** From the last control to the first and back; false where the browser's own next step is right. */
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
