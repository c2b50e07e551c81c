import { expect, test } from 'vitest'
import { noRule, ruleToSave } from './dispatchRule'

const people = { autoDispatchSwitch: true, autoDispatchMode: 2, autoDispatchUsers: ['OP1', 'OP2'] }

test.each([
  ['several in turn', {}, people],
  ['one person alone', { autoDispatchMode: 1 }, { ...people, autoDispatchMode: 1, autoDispatchUsers: ['OP2'] }],
  ['no person', { autoDispatchSwitch: false }, noRule()],
])('the saved rule after a colleague has added people, with recordings for %s', (_case, mine, saved) =>
  expect(ruleToSave({ ...people, ...mine })).toEqual(saved),
)
