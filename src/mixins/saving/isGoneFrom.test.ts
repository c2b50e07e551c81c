// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { ListPage } from '@/components/paged-list/listPage'
import { cannotTell } from './attempts'
import { isGoneFrom } from './isGoneFrom'

type Row = { code: string }
/**
 * Two rows fill a page, since the test calls with page size 2.
 */
const rows: Row[] = [{ code: 'A' }, { code: 'B' }]

// An `isGone` of undefined means that the reply proves nothing. With a total of 3 and two rows,
// for example, C may be the third row. A single row without counts is a short page, so C is gone.
test.each<[what: string, code: string, page: ListPage<Row>, isGone: boolean | undefined]>([
  ['still on the list', 'B', { rows, pages: 9 }, false],
  ['still on the list, which has its code as a number', '7', { rows: [{ code: 7 as unknown as string }], pages: 1 }, false],
  ['not on the only page', 'C', { rows, pages: 1, total: 2 }, true],
  ['not on the first of several pages', 'C', { rows, pages: 2 }, undefined],
  ['not among the first of all rows', 'C', { rows, total: 3 }, undefined],
  ['not on a full page whose total is too small', 'C', { rows, total: 0 }, undefined],
  ['not on a short page without counts', 'C', { rows: rows.slice(1) }, true],
  ['not on a full page without counts', 'C', { rows }, undefined],
  ['not on the first page, though the server counts no pages', 'C', { rows, pages: 0, total: 3 }, undefined],
  ['gone with the last record, which leaves null instead of a list', 'C', { rows: null, total: 0 }, true],
  ['not on a reply without a list', 'C', { rows: null }, undefined],
])('a deleted record is %s', async (_what, code, page, isGone) => {
  // Turns a rejection with `cannotTell` into undefined. Another failure becomes false, so it can't
  // pass for undefined or true.
  const answer = isGoneFrom(async () => page, 2, {}, code)().catch((failure) => failure === cannotTell && undefined)
  expect(await answer).toBe(isGone)
})
