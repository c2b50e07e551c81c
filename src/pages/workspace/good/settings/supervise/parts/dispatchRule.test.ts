import { expect, test } from 'vitest'
import { noRule, readRule, ruleToSave } from './dispatchRule'

const people = { autoDispatchSwitch: true, autoDispatchMode: 2, autoDispatchUsers: ['OP1', 'OP2'] }

test.each([
  ['several in turn', {}, people],
  ['one person alone', { autoDispatchMode: 1 }, { ...people, autoDispatchMode: 1, autoDispatchUsers: ['OP2'] }],
  ['no person', { autoDispatchSwitch: false }, noRule()],
])('the saved rule after a colleague has added people, with recordings for %s', (_case, mine, saved) =>
  expect(ruleToSave({ ...people, ...mine })).toEqual(saved),
)

test.each([
  [1, [1301]],
  [2, [1301, 1302]],
])('a rule without its mode has mode %i if it is for the people %j, whose codes become those of the list', (autoDispatchMode, codes) => {
  const stored = { autoDispatchSwitch: true, autoDispatchMode: null, autoDispatchUsers: codes }
  const rule = { autoDispatchSwitch: true, autoDispatchMode, autoDispatchUsers: codes.map(String) }
  expect(readRule(stored as never, ['1301', '1302'])).toEqual(rule)
})
