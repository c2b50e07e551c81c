// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { VoterHouse } from '@/common/api/pollElectors'
import { keepScannedCode, scannedCodeOf } from './scannedCode'

const houseWith = (joinCode: unknown) => ({ joinCode }) as VoterHouse

test('a code that was scanned on the list is used for its own house only', () => {
  keepScannedCode('k10316')
  // A house without codes gives an empty text but doesn't forget the scan.
  expect(scannedCodeOf(houseWith(''))).toBe('')
  expect(scannedCodeOf(houseWith('K10315、K10316'))).toBe('K10316')
  // Codes must match as a whole. This mismatch also forgets the scan, so the next line finds
  // nothing.
  expect(scannedCodeOf(houseWith('K103'))).toBe('')
  expect(scannedCodeOf(houseWith('K10315、K10316'))).toBe('')
  keepScannedCode('10316')
  // A numeric join code is compared as text.
  expect(scannedCodeOf(houseWith(10316))).toBe('10316')
})
