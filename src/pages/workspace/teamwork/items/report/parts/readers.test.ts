/*
 * Checks how approving (2) or refusing (3) applicants changes the readers of a report, for lists
 * typed or pasted in different ways.
 */
import { expect, it } from 'vitest'
import { readersAfter } from './readers'

/**
 * 101 applies twice but must be added once. New readers go to the end, and an empty entry between
 * two commas stays.
 */
const applies = ['101', '102', '101'].map((phone, index) => ({ code: String(index), phone }))

it.each([
  ['approved, without duplicates', ' 102 ,,103', 2, '102,,103,101'],
  ['approved, typed on a Chinese keyboard', '102，103', 2, '102,103,101'],
  ['approved, typed line by line', '102\n103,\n104、105\n', 2, '102,103,104,105,101'],
  ['approved, copied from the list of calls', '\u202d139 0000 1234\u202c， 0571-8800 0268', 2, '13900001234,0571-88000268,101,102'],
  ['the first readers', '', 2, '101,102'],
  ['refused, duplicates are removed, too', '101, 103,101,102', 3, '103'],
  ['refused, with an empty list', '', 3, ''],
])('updates the readers of a report: %s', (_name, readers, status, after) => expect(readersAfter(readers, applies, status)).toBe(after))
