/*
 * Checks how reportPageOf reads lists and records that name their list differently: a page count
 * of 0, or none, becomes undefined, and the text "2" becomes the number 2.
 */
import { expect, test } from 'vitest'
import { reportPageOf } from './reportPage'

const rows = [{ code: 'HB1', createUserName: '陈立' }]

test.each([
  [rows, { rows, pages: undefined }],
  [
    { data: rows, totalPage: 3 },
    { rows, pages: 3 },
  ],
  [
    { records: rows, pages: '2' },
    { rows, pages: 2 },
  ],
  [
    { list: rows, totalPage: 0 },
    { rows, pages: undefined },
  ],
  [{ data: null }, { rows: [], pages: undefined }],
  [null, { rows: [], pages: undefined }],
])('a page of reports is read from %j', (reply, page) => {
  expect(reportPageOf(reply)).toEqual(page)
})
