import { systemInfo } from '@/device/system'

// Lengths of this kind count 750 to the width of the page.

/** In px. */
export const rpx = (count: number) => (count * systemInfo().windowWidth) / 750

/** A length or a whole style that may hold such lengths, as style sheets read it. */
export const readRpx = (style: string) => style.replace(/(-?\d*\.?\d+)rpx/g, 'calc($1 * var(--app-width) / 750)')
