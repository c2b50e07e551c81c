/*
 * Checks widgetsOf against the app registry: of five codes, only the first and the last yield a
 * card.
 */
import { expect, test } from 'vitest'
import { widgetsOf } from './homeWidgets'

test('cards keep the order of the server; cards that this version lacks are left out', () => {
  const codes = ['visitSchedule.visitScheduleComp', 'eval.x', 'parking.today', 'vote.other', 'vote.riskWarning'].map((code) => ({ code }))
  expect(widgetsOf(codes).map(({ name }) => name)).toEqual(['visitScheduleComp', 'riskComp'])
})
