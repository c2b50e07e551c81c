// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { type Attempt, cannotTell } from '@/mixins/saving/attempts'
import { settle } from '@/runtime/testing/openPage'
import { codeToCorrect, findRecorded, type SentTicket } from './recordedTicket'

const stored = { code: 'T1', joinCode: 'K1', status: 3, voteType: 2 as const, joinDate: '09:00', useThisVote: false }
/**
 * Fits `stored` as it is, because an empty code matches any code. Most rows below change one
 * detail of this pair.
 */
const sent: SentTicket = { joinCode: '', status: 3, voteType: 2, basisFlag: false }

const before: Partial<Attempt<SentTicket>> = { earlier: [], since: Infinity }

// A ticket counts as new if its code, status or join date differs from the first listing:
// "T1,2,09:00" has become "T1,3,09:00" in the third row. A new ticket that doesn't match what was
// sent is "unclear", not "not there".
test.each<[what: string, before: object, now: object, sent: object, outcome: 'found' | 'not there' | 'unclear']>([
  ['a ticket that was there before', stored, stored, sent, 'not there'],
  ['a new ticket', {}, stored, sent, 'found'],
  ['a ticket that had only joined', { ...stored, status: 2 }, stored, sent, 'found'],
  ['a typed code, however it was typed', {}, stored, { ...sent, joinCode: ' k1' }, 'found'],
  ['another code', {}, stored, { ...sent, joinCode: 'K2' }, 'unclear'],
  ['another channel', {}, stored, { ...sent, voteType: 3 }, 'unclear'],
  ['another status', {}, stored, { ...sent, status: 4 }, 'unclear'],
  ["a ticket that doesn't count, although the sent one should", {}, stored, { ...sent, basisFlag: true }, 'unclear'],
  ['a ticket that counts, although the sent one needs not', {}, { ...stored, useThisVote: true }, sent, 'found'],
])('after a lost response: %s', async (_what, atFirst, now, ticket, outcome) => {
  // The list is asked twice, and `shift` hands out the earlier state first.
  const answers = [[atFirst], [now]] as (typeof stored)[][]
  const find = findRecorded(
    async () => answers.shift()!,
    (one: SentTicket) => one,
  )
  await settle()
  // Turns a rejection into a value, so that `cannotTell` can be compared like any other outcome.
  const found = await find(ticket as SentTicket, before as Attempt<SentTicket>).catch((failure) => failure)
  expect(found).toEqual({ found: now, 'not there': undefined, unclear: cannotTell }[outcome])
})

test('a ticket that has only joined takes a correction, under its own code unless the user has typed another', () => {
  // Status 2 is "joined". `stored` has status 3 and already holds a vote, so without a typed code
  // it yields undefined.
  const joined = { ...stored, status: 2 }
  expect([codeToCorrect(joined, ''), codeToCorrect(joined, 'K9'), codeToCorrect(stored, '')]).toEqual(['K1', 'K9', undefined])
})
