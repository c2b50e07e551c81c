import { shallowRef } from 'vue'

export interface ToastOptions {
  icon?: 'success' | 'none'
  duration?: number
  /** Takes all taps while the toast shows. */
  mask?: boolean
}

export interface ShownToast {
  text: string
  icon: 'success' | 'none'
  mask: boolean
  /** Comes once its time is over, unless something newer takes its place. */
  next?: string
  gone(): void
}

export const shownToast = shallowRef<ShownToast>()

export const endToast = () => shownToast.value?.gone()

/** Resolves when the toast has gone; a newer toast takes its place. */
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

/** For what fails behind a success: that is read first. Answers whether it waits. */
export function toastAfterSuccess(text: string): boolean {
  const shown = shownToast.value
  // Some come without the tick.
  const waits = shown !== undefined && (shown.icon === 'success' || shown.text.includes('成功'))
  if (waits) shown.next = text
  else void toast(text)
  return waits
}
