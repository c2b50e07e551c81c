import { expect, test } from 'vitest'
import { widgetsOf } from './homeWidgets'

test('cards come in the order of the server, without those that this version lacks', () => {
  const codes = ['visitSchedule.visitScheduleComp', 'eval.x', 'parking.today', 'vote.other', 'vote.riskWarning'].map((code) => ({ code }))
  expect(widgetsOf(codes).map(({ name }) => name)).toEqual(['visitScheduleComp', 'riskComp'])
})
