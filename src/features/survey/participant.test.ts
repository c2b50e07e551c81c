/*
 * Merges one row with different details in each case and looks at the household that results.
 * `toMatchObject` compares only the fields that a case names, so other fields can change without
 * failing a case.
 */
import { expect, test } from 'vitest'
import { normalizeSurveyParticipant } from './participant'

/**
 * `joinStatus` is a text here but a number in the result: with empty details, '2' becomes 2.
 */
const row = {
  participantCode: 'P1',
  totalName: '王芳',
  totalPhone: '13800000001',
  visitDate: '2026-01-02',
  visitResult: '未接通',
  visitRemark: '晚上再来',
  buildArea: 89,
  joinStatus: '2',
}

test.each([
  [
    'wrong numbers are never offered',
    { phone: '13800000001/13800000002', errPhone: ['13800000001'] },
    { phoneList: ['13800000002'], totalPhone: '13800000001/13800000002' },
  ],
  [
    'a new visit keeps no old remark',
    { lastVisitDate: '2026-02-01', lastVisitResultStr: '不参与' },
    { lastVisitDate: '2026-02-01', lastVisitResultStr: '不参与', remark: '' },
  ],
  ['without a new visit, the visit in the row counts', {}, { lastVisitResultStr: '未接通', remark: '晚上再来', joinStatus: 2 }],
  ['an area of 0 is shown', { buildArea: 0 }, { buildAreaText: '0m²' }],
  ['tags without texts', { tagList: [{ code: 10 }] }, { tagList: [{ code: '10', text: '', remark: '', specialFlag: false }] }],
])('the details of a household replace the data of its row: %s', (_case, detail, shown) => {
  // None of the details has a code or name for the household, so both must come through from the
  // row.
  expect(normalizeSurveyParticipant(row, detail)).toMatchObject({ participantCode: 'P1', totalName: '王芳', ...shown })
})
