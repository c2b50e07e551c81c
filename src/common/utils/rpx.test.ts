import { expect, test, vi } from 'vitest'
import { readRpx } from './rpx'

vi.mock('@/device/system', () => ({}))

test('lengths are converted wherever they stand in a style; all else stays', () => {
  expect(readRpx('28rpx')).toBe('calc(28 * var(--app-width) / 750)')
  expect(readRpx('margin: -4rpx 10px; width: 12.5rpx')).toBe(
    'margin: calc(-4 * var(--app-width) / 750) 10px; width: calc(12.5 * var(--app-width) / 750)',
  )
})
