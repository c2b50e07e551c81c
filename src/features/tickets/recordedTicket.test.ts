// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { codeToCorrect, findRecorded, type SentTicket } from './recordedTicket'

const stored = { code: 'T1', joinCode: 'K1', status: 3, voteType: 2 as const, joinDate: '09:00', useThisVote: false }
const sent: SentTicket = { joinCode: '', status: 3, voteType: 2, basisFlag: false }

test.each<[what: string, before: object, now: object, sent: object, isFound: boolean]>([
  ['one that was there before', stored, stored, sent, false],
  ['a new one', {}, stored, sent, true],
  ['one that had only joined', { ...stored, status: 2 }, stored, sent, true],
  ['a typed code, however it was typed', {}, stored, { ...sent, joinCode: ' k1' }, true],
  ['another code', {}, stored, { ...sent, joinCode: 'K2' }, false],
  ['another channel', {}, stored, { ...sent, voteType: 3 }, false],
  ['another status', {}, stored, { ...sent, status: 4 }, false],
  ["one that doesn't count, where this one was to", {}, stored, { ...sent, basisFlag: true }, false],
  ['one that counts without being made to', {}, { ...stored, useThisVote: true }, sent, true],
])('after a lost answer: %s', async (_what, before, now, ticket, isFound) => {
  const answers = [[before], [now]] as (typeof stored)[][]
  const find = findRecorded(
    async () => answers.shift()!,
    (one: SentTicket) => one,
  )
  expect(await find(ticket as SentTicket)).toEqual(isFound ? now : undefined)
})

test('a correction goes into a ticket that has only joined, under its code unless another was typed', () => {
  const joined = { ...stored, status: 2 }
  expect([codeToCorrect(joined, ''), codeToCorrect(joined, 'K9'), codeToCorrect(stored, '')]).toEqual(['K1', 'K9', undefined])
})
