import { expect, it } from 'vitest'
import { readersAfter } from './readers'

const applies = ['101', '102', '101'].map((phone, index) => ({ code: String(index), phone }))

it.each([
  ['approved, nobody stands there twice', ' 102 ,,103', 2, '102,,103,101'],
  ['approved, typed on a Chinese keyboard', '102，103', 2, '102,103,101'],
  ['the first readers', '', 2, '101,102'],
  ['refused, whoever stood there twice is gone', '101, 103,101,102', 3, '103'],
  ['refused, nobody was there', '', 3, ''],
])('keeps the readers of a report: %s', (_name, readers, status, after) => expect(readersAfter(readers, applies, status)).toBe(after))
