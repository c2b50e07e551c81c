/*
 * Runs the field helpers for numbers, times and files on tables of settings, and compares the
 * texts, limits and lists they return. Settings are given as numbers, as texts, as null or not at
 * all, since a field's options can hold any of these. The expected results for times and files
 * also depend on the form profile that is passed in.
 */
import { expect, test } from 'vitest'
import type { SupervisionItemOptions } from '@/common/api/supervision'
import { fileEndingsOf, fileLimitOf, fileSizeLimitOf, trimUploadList } from './attachments'
import { formatDatetime, wheelsFor } from './dateTimes'
import { assetForm, assetTask } from './formProfiles'
import type { SupervisionFormField } from './formModel'
import { formatNumberInput, normalizeNumberValue } from './numbers'

test.each<[typed: string, options: SupervisionItemOptions, kept: string]>([
  ['a-1-2', {}, '-12'],
  ['-12.345', { min: 0, precision: 2 }, '12.34'],
  ['-5', { min: null }, '-5'],
  ['1.2.3', {}, '1.23'],
  ['5.7', { precision: 0 }, '5'],
  ['5.7', { precision: null }, '5'],
  // The request client turns null into undefined.
  ['5.7', { precision: undefined }, '5'],
  ['5.7', { precision: '1' }, '5.7'],
])('of the typed text %s, a field with %j keeps %s', (typed, options, kept) => expect(formatNumberInput(typed, options)).toBe(kept))

// Steps count from `min`: with min 1 and step 3 the choices are 1, 4, 7 and 10, so 8 becomes 7.
test.each<[typed: string, options: SupervisionItemOptions, stored: string]>([
  ['1.26', { min: 0, step: 0.5 }, '1.5'],
  ['1.26', { min: 0, step: 0.5, precision: 2 }, '1.50'],
  ['8', { min: 1, max: 10, step: 3 }, '7'],
  ['8', { min: null, max: '' }, '8'],
  ['8', { min: '10' }, '10'],
  ['12', { max: 9, precision: 1 }, '9.0'],
  ['-0.001', { precision: 2 }, '0.00'],
  ['-1.005', { precision: 2 }, '-1.01'],
  ['0.0000005', { precision: 6 }, '0.000001'],
  ['007', {}, '7'],
  ['-', {}, ''],
  ['', { min: 3 }, ''],
])('the text %s with %j is stored as %s', (typed, options, stored) => expect(normalizeNumberValue(typed, options)).toBe(stored))

// The format "-" names neither date nor time, so `showDate` and `showTime` choose the wheels. The
// last case stores 09:07 because formatDatetime returns a time of day early here.
test.each<[options: SupervisionItemOptions, wheels: string, stored: string]>([
  [{}, 'YYYY-MM-DD HH:mm', '2024-03-05 09:07'],
  [{ format: ' YYYY年MM月DD日 ' }, 'YYYY-MM-DD', '2024年03月05日'],
  [{ format: 'YYYY/MM/DD HH:mm:ss' }, 'YYYY-MM-DD HH:mm:ss', '2024/03/05 09:07:02'],
  [{ format: 'HH:mm' }, 'HH:mm', '09:07'],
  [{ format: '-', showTime: false }, 'YYYY-MM-DD', '-'],
  [{ format: '-', showDate: false }, 'HH:mm', '09:07'],
])('a time field with %j has the wheels %s and stores %s', (options, wheels, stored) => {
  expect(wheelsFor(options, assetTask)).toBe(wheels)
  expect(formatDatetime(wheels === 'HH:mm' ? '09:07' : '2024-03-05 09:07:02', options, assetTask)).toBe(stored)
})

test('new photos replace the oldest photos', () => {
  expect(trimUploadList([1, 2, 3, 4], [5, 6, 7], 5)).toEqual({ keepExisting: [3, 4], keepNew: [5, 6, 7] })
  // The overflow is 1 + 3 - 2 = 2: one old photo goes, then the first new one.
  expect(trimUploadList([1], [2, 3, 4], 2)).toEqual({ keepExisting: [], keepNew: [3, 4] })
  expect(trimUploadList([1], [2, 3], 0)).toEqual({ keepExisting: [1], keepNew: [2, 3] })
})

test('endings are read without dots and blanks', () => expect(fileEndingsOf({ accept: [' PDF', '.Docx', ''] })).toEqual(['pdf', 'docx']))

// The text "2048" must come back as a number.
test.each([
  [{ maxSize: '2048' }, 2048],
  [{ maxSize: -1 }, undefined],
])('%j limits the size of a file to %s', (options, limit) => expect(fileSizeLimitOf(options, assetTask)).toBe(limit))

test.each([
  [{ maxCount: 0 }, 0],
  [{ maxCount: -1 }, 999],
])('%j lets an asset have %s files', (optionsConfig, limit) =>
  expect(fileLimitOf({ optionsConfig, rawType: 'file' } as SupervisionFormField, assetForm)).toBe(limit),
)
