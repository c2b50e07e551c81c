/*
 * Checks that an automatic dispatch rule is reduced to the people its mode allows when saved, and
 * that a missing mode is derived when read.
 */
import { expect, test } from 'vitest'
import { noRule, readRule, ruleToSave } from './dispatchRule'

const people = { autoDispatchSwitch: true, autoDispatchMode: 2, autoDispatchUsers: ['OP1', 'OP2'] }

// Mode 1 keeps the last person, OP2. A rule that is switched off loses its mode and people, too.
test.each([
  ['several in turn', {}, people],
  ['one person alone', { autoDispatchMode: 1 }, { ...people, autoDispatchMode: 1, autoDispatchUsers: ['OP2'] }],
  ['no person', { autoDispatchSwitch: false }, noRule()],
])('the saved rule after a colleague has added people, with recordings for %s', (_case, mine, saved) =>
  expect(ruleToSave({ ...people, ...mine })).toEqual(saved),
)

test.each([
  [1, ['OP1']],
  [2, ['OP1', 'OP2']],
])('a rule without its mode has mode %i if it is for the people %j', (autoDispatchMode, autoDispatchUsers) => {
  const stored = { autoDispatchSwitch: true, autoDispatchMode: null, autoDispatchUsers }
  expect(readRule(stored as never)).toEqual({ ...stored, autoDispatchMode })
})
