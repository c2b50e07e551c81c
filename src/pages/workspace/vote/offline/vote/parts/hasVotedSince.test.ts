// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hasVotedSince } from './hasVotedSince'

/**
 * Ticket states. Those from 3 upwards count as a vote, so a ticket that waits to be counted does
 * too, but a code alone doesn't.
 */
const [took, voted, waits] = [2, 3, 4]

// `K1、K2` is split into two held codes, so a vote under K2 isn't new. `JSON.parse` gets a numeric
// code past the type check; 7001 must still match the text.
test.each([
  ['nothing', { joinStatus: 1, joinCode: '' }, [], false],
  ['a code alone', { joinStatus: 1, joinCode: '' }, [{ joinCode: 'K1', status: took }], false],
  ['a vote with the code that it held', { joinStatus: 2, joinCode: 'K1' }, [{ joinCode: 'K1', status: waits }], true],
  ['the vote that it had', { joinStatus: 3, joinCode: 'K1、K2' }, [{ joinCode: 'K2', status: voted }], false],
  ['the vote that it had, both without a code', { joinStatus: 3 }, [{ status: voted }], false],
  [
    'the vote that it had, with a number for a code',
    { joinStatus: 3, joinCode: '7001' },
    JSON.parse('[{ "joinCode": 7001, "status": 3 }]'),
    false,
  ],
  [
    'another vote',
    { joinStatus: 3, joinCode: 'K1' },
    [
      { joinCode: 'K1', status: voted },
      { joinCode: 'K2', status: voted },
    ],
    true,
  ],
])('a house that has %s', (_what, house, tickets, since) => expect(hasVotedSince(house, tickets)).toBe(since))
