import { systemInfo } from '@/device/system'

// A page is always 750 rpx wide.

/** Converts rpx to px. */
export const rpx = (count: number) => (count * systemInfo().windowWidth) / 750

/** Converts all rpx lengths in a style to lengths that style sheets understand. */
export const readRpx = (style: string) => style.replace(/(-?\d*\.?\d+)rpx/g, 'calc($1 * var(--app-width) / 750)')
