/*
 * Feeds `repliedPage` the same rows in different places of a reply, and one reply without rows.
 */
import { expect, test } from 'vitest'
import type { SurveyPageReply } from '@/common/api/wjSurvey'
import { repliedPage } from './repliedPage'

const rows = [{ code: 'WJ1' }]

// Counts inside `data` win over those beside it: 3 pages, not 9. A count of 0 is kept, and `pages`
// stays undefined if the reply has no page count.
test.each<[name: string, reply: object, page: object]>([
  ['in `data` itself', { data: rows, totalPage: 0, total: 1 }, { rows, pages: 0, total: 1 }],
  ['in `data.data`, counted there', { data: { data: rows, totalPage: 3, totalCount: 21 }, totalPage: 9 }, { rows, pages: 3, total: 21 }],
  ['in `data.list`, counted beside it', { data: { list: rows }, totalPage: 0, totalCount: 1 }, { rows, pages: 0, total: 1 }],
  ['beside `data`', { data: null, list: rows, total: 1 }, { rows, pages: undefined, total: 1 }],
  ['nowhere', { data: {} }, { rows: [], pages: 0, total: 0 }],
])('rows stand %s', (_, reply, page) => expect(repliedPage(reply as SurveyPageReply<unknown>)).toEqual(page))
