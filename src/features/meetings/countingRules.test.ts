/*
 * Checks which counting rules block each other and which keys the older service gets. The switches
 * go through `readSwitches` first, so a test names only the rules that are on.
 */
import { expect, test } from 'vitest'
import { olderRules, readSwitches, topicRules, whyNotOn } from './countingRules'

const rule = (key: string) => topicRules.find((one) => one.key === key)!
const against = (key: string, stored: object) => whyNotOn(rule(key), topicRules, readSwitches(topicRules, stored))

test.each([
  ['joinNotCycleFromMost', 'joinNotCycleToAbandon'],
  ['passiveFromMost', 'passiveToAbandon'],
])('%s and %s exclude each other, and nothing else does', (one, other) => {
  // The message names the blocking rule, so each direction looks for the title of the opposite
  // one.
  expect([against(one, { [other]: true }), against(other, { [one]: true }), against(one, {})]).toEqual([
    expect.stringContaining(rule(other).title),
    expect.stringContaining(rule(one).title),
    undefined,
  ])
  // Turns on every rule except `other`, so an undefined answer shows that no third rule blocks
  // `one`.
  const others = readSwitches(
    topicRules,
    topicRules.reduce((all, { key }) => ({ ...all, [key]: key !== other }), {}),
  )
  expect(whyNotOn(rule(one), topicRules, others)).toBeUndefined()
})

test('the older service has its own name for a rule, and no rule excludes another', () => {
  // The order counts as well: the older list follows `topicRules`, so moving a rule there breaks
  // this comparison.
  expect(olderRules.map(({ key }) => key)).toEqual([
    'joinNotCycleBasic',
    'joinNotCycleFromMost',
    'joinNotCycleToAbandon',
    'passiveToToAbandon',
    'passiveFromMost',
    'joinVoteFromMost',
    'allChoiceItemFromMost',
    'choiceAgreeSort',
  ])
  expect(olderRules.some(({ excludes }) => excludes)).toBe(false)
})
