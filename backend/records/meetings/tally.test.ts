/*
 * Checks how the rules of counting move votes between kinds, and what they do to the participants
 * and the share of approvals. The tests count the same two options in `ballots`, so a count must
 * not change them. `counted` writes each result as one line, the title and then the totals in the
 * order of `kinds`, so that a row of the table can be compared as text.
 */
import { describe, expect, it } from 'vitest'
import type { TopicResultConfig } from '@/common/api/pollResults'
import type { Counts } from './counts'
import { countOptions, kinds, participants } from './tally'

/** Returns an option. `votes`: counts in the order of `kinds`. Each voter has 10 m². Half of the votes came online, half offline. */
function option(title: string, ...votes: number[]) {
  // Online and offline share this one object, even after `structuredClone`. Moving votes still
  // works: the second channel finds the source already emptied and adds 0. Odd votes would give
  // half a voter.
  const half = Object.fromEntries(kinds.map((kind, place) => [kind, { count: votes[place] / 2, area: votes[place] * 5 }]))
  const none = Object.fromEntries(kinds.map((kind) => [kind, { count: 0, area: 0 }]))
  return { code: title, title, counts: { online: half, offline: half, voice: none, sms: none, yzk: none } as Counts }
}

const rules = (...on: (keyof TopicResultConfig)[]) => Object.fromEntries(on.map((rule) => [rule, true])) as unknown as TopicResultConfig

/**
 * Both options add up to 84 voters, 10 of them in the last kind, `noRecycle`. Their majorities
 * differ: 甲 has 30 objections against 20 approvals, 乙 has 40 approvals against 10 objections.
 */
const ballots = {
  maxAgreeNum: 1,
  optionList: [option('甲', 20, 30, 4, 2, 2, 6, 8, 2, 10), option('乙', 40, 10, 4, 2, 2, 6, 8, 2, 10)],
}
const counted = (...on: (keyof TopicResultConfig)[]) =>
  countOptions(ballots, rules(...on)).map((result) => [result.optionName, ...kinds.map((kind) => result[kind]!.count)].join(' '))

describe('a rule moves votes from one kind to another', () => {
  it.each<[(keyof TopicResultConfig)[], string, string]>([
    [[], '甲 20 30 4 2 2 6 8 2 10', '乙 40 10 4 2 2 6 8 2 10'],
    [['joinNotCycleToAbandon'], '甲 20 30 14 2 2 6 8 2 0', '乙 40 10 14 2 2 6 8 2 0'],
    [['passiveToAbandon', 'abandonToAgree'], '甲 30 30 0 2 2 0 8 2 10', '乙 50 10 0 2 2 0 8 2 10'],
    // The majority counts only for one option: the option with most approvals.
    [['joinVoteFromMost'], '甲 20 30 4 2 2 6 8 2 10', '乙 48 10 4 2 2 6 0 2 10'],
    [['passiveFromMost', 'joinNotCycleFromMost'], '甲 20 30 4 2 2 6 8 2 10', '乙 56 10 4 2 2 0 8 2 0'],
    // The majority counts for all options: for the first, the majority objects.
    [['joinVoteFromMost', 'allChoiceItemFromMost'], '甲 20 38 4 2 2 6 0 2 10', '乙 48 10 4 2 2 6 0 2 10'],
    [['choiceAgreeSort'], '乙 40 10 4 2 2 6 8 2 10', '甲 20 30 4 2 2 6 8 2 10'],
  ])('%j', (on, first, second) => {
    // The order counts too: only `choiceAgreeSort` puts 乙 first.
    expect(counted(...on)).toEqual([first, second])
  })

  it('and leaves the stored counts unchanged, so that the rule can be taken back', () => {
    const before = counted()
    counted('joinNotCycleToAbandon', 'abandonToAgree')
    // Fails if a rule writes to `ballots` itself instead of a copy.
    expect(counted()).toEqual(before)
  })
})

it('ballots that were not returned count as participants when a rule counts them', () => {
  expect(participants(ballots, rules())).toEqual({ voteNum: 74, voteArea: 740 })
  for (const rule of ['joinNotCycleBasic', 'joinNotCycleFromMost', 'joinNotCycleToAbandon'] as const) {
    // 74 voters plus the 10 of `noRecycle`.
    expect(participants(ballots, rules(rule)).voteNum).toBe(84)
  }
})

it('approvals have their share of the participants, and counts by channel', () => {
  const [, second] = countOptions(ballots, rules('joinNotCycleBasic', 'abandonToAgree'))
  // 40 approvals and 4 abstentions make 44, and 44 of 84 is 52.38 %. Half of them, 22, came
  // online.
  expect(second).toMatchObject({ rightNum: 44, rightNumPercent: 52.38, rightArea: 440, rightAreaPercent: 52.38 })
  expect(second.detail).toMatchObject({ online: { agree: { count: 22, area: 220 } }, voice: { agree: { count: 0 } } })
})
