/*
 * Checks that `evidenceUnits` reads units from responses of several shapes.
 */
import { expect, test } from 'vitest'
import { evidenceUnits } from './evidenceUnits'

const court = { value: '1', label: '互联网法院' }

// The number in a substitute name is the position in the response: the third entry becomes
// "存证单位3", although the two before it are dropped.
test.each([
  ['a list', [{ channel: 1, channelName: '互联网法院' }], [court]],
  ['a list within', { data: [{ id: '1', name: '互联网法院' }] }, [court]],
  ['a list under another name', { data: null, channels: [{ code: '', orgCode: 1, name: '', text: '互联网法院' }] }, [court]],
  ['units without a name or a key', [{ channelName: '公证处' }, null, { channel: 'P3' }], [{ value: 'P3', label: '存证单位3' }]],
  ['nothing', null, []],
])('evidence units come as %s', (_name, answer, units) => {
  expect(evidenceUnits(answer)).toEqual(units)
})
