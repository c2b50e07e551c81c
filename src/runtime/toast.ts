import { shallowRef } from 'vue'

export interface ToastOptions {
  icon?: 'success' | 'none'
  duration?: number
  /** Blocks all taps while the toast shows. */
  mask?: boolean
}

interface ShownToast {
  text: string
  icon: 'success' | 'none'
  mask: boolean
  /** Text of the toast that follows this toast, unless this toast ends before its time. */
  next?: string
  gone(): void
}

export const shownToast = shallowRef<ShownToast>()

export const endToast = () => shownToast.value?.gone()

/** Shows a toast in place of the present one. Resolves when the toast has gone. */
export function toast(text: string, { icon = 'none', duration = 2000, mask = false }: ToastOptions = {}): Promise<void> {
  if (!text) return Promise.resolve()
  endToast()
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      shown.gone()
      if (shown.next) void toast(shown.next)
    }, duration)
    const shown: ShownToast = {
      text,
      icon,
      mask,
      gone() {
        clearTimeout(timer)
        if (shownToast.value === shown) shownToast.value = undefined
        resolve()
      },
    }
    shownToast.value = shown
  })
}

/**
 * Shows a toast for a failure that follows a success. If the toast of success still shows, the new toast comes after it, and the
 * function returns true.
 */
export function toastAfterSuccess(text: string): boolean {
  const shown = shownToast.value
  // Some toasts of success have no tick, only the word "成功".
  const waits = shown !== undefined && (shown.icon === 'success' || shown.text.includes('成功'))
  if (waits) shown.next = text
  else void toast(text)
  return waits
}
