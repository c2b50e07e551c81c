/*
 * Checks the search for voters and the life of a single ticket, from joining to deletion. The
 * calls go through the services, while the deleted tickets are read straight from the records, as
 * the test shares them with the services.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { ElectorVoteRecord, VoteCodeRecord, VoteRecordFilter } from '@/common/api/pollTickets'
import { deletedTickets } from '../../records/electors/tickets'
import { day } from '../../time'
import { codeOf, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const voters = async (asked: Partial<VoteRecordFilter>): Promise<ElectorVoteRecord[]> =>
  (await post('/poll/vote/record/page', { subjectCode: 'VS1201', search: '', pageNo: 1, pageSize: 100, ...asked })).data
/**
 * Asks for ticket statuses 2 to 4 and vote types 1 to 5, so that an empty answer means no ticket
 * is left and not that a filter hid one.
 */
const ticketsOf = (electorCode: string): Promise<VoteCodeRecord[]> =>
  post('/poll/elector/join/record/list', { electorCode, statusList: [2, 3, 4], voteTypeList: [1, 2, 3, 4, 5] })

// The code 'k10344 ' is found despite its case and space. The last row spans two whole days, from
// the first minute of one to the last minute of the next.
it.each([
  [{ search: '13800007712' }, ['1幢1单元101室']],
  [{ search: '1幢1单元', status: '2' }, ['1幢1单元101室']],
  [{ search: '1幢1单元', status: '4' }, ['1幢1单元202室']],
  [{ search: '1幢', voteChannel: '1' }, ['1幢1单元301室']],
  [{ voteChannel: '4' }, ['2幢1单元102室']],
  [{ joinCode: 'k10344 ' }, ['2幢1单元102室']],
  [{ repeatVote: true }, ['2幢1单元102室']],
  [{ search: '1幢1单元', startDate: day(-4, '00:00'), endDate: day(-3, '23:59') }, ['1幢1单元201室']],
])('voters found by %j', async (asked, found) => {
  expect((await voters(asked)).map(({ totalHouseName }) => totalHouseName)).toEqual(found)
})

it('a ticket joins, waits for the counting, and is deleted with reason and proofs; a code in use is refused', async () => {
  const [voter] = await voters({ search: '1幢1单元102室' })
  // Returns just the reply code: '0000' for success, '9999' for a refusal.
  const bind = (status: number, joinCode: string) =>
    codeOf('/poll/elector/join/code/bind', {
      subjectCode: 'VS1201',
      electorCode: voter!.code,
      basisFlag: false,
      joinCode,
      status,
      voteType: 2,
      visitRemark: '手工录入',
    })
  // K10316 already belongs to 1幢1单元101室.
  expect(await bind(2, 'K10316')).toBe('9999')
  expect(await bind(2, '')).toBe('0000')
  // The join code is read back from the ticket, as the next calls must name the same one.
  const [joined] = await ticketsOf(voter!.code)
  expect(await bind(4, joined!.joinCode)).toBe('0000')
  // The ticket keeps its code and only moves from status 2 to 4; no second ticket appears.
  expect(await ticketsOf(voter!.code)).toMatchObject([{ code: joined!.code, status: 4 }])
  // The same call now fails, because the ticket is no longer merely joined.
  expect(await bind(4, joined!.joinCode)).toBe('9999')

  const reason = { invalidType: 0, invalidReason: '业主要求重投', voucherImageUrlList: ['https://files.example/1.jpg'] }
  await post('/poll/vote/record/clear', { electorCode: voter!.code, voteCode: joined!.code, ...reason })
  expect(await ticketsOf(voter!.code)).toEqual([])
  // toMatchObject also compares the length of an array, so exactly one deleted ticket must be
  // there.
  expect(deletedTickets).toMatchObject([{ joinCode: joined!.joinCode, ...reason }])
})
