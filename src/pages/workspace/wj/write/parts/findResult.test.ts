/*
 * Checks which stored answers count as the ones sent when a lost response is looked up.
 * Participant 7 isn't `nobody`, so `findResult` skips the search for a result id and goes straight
 * to the mocked `getResultDetail`.
 */
import { expect, test, vi } from 'vitest'
import { getResultDetail, type WjItemAnswer, type WjResultDetail } from '@/common/api/questionnaires'
import { findResult } from './findResult'

vi.mock('@/common/api/questionnaires', () => ({ getResultDetail: vi.fn() }))

const answer = (formItemId: number, formItemValue: unknown) => ({ formItemId, formItemValue }) as WjItemAnswer
const sent = {
  projectKey: 'WQ1',
  partakerId: 7,
  voteCode: 'WA1',
  originalData: [answer(1, '许先生'), answer(2, null), answer(3, 0)],
  isSend: false,
  visitResult: null,
  visitType: null,
}

// Items holding null or '' drop out before the comparison, so the first two rows both come down to
// items 1 and 3. The 0 stays in, so a reply without item 3 differs.
test.each<[name: string, stored: WjItemAnswer[], isSame: boolean]>([
  ['an empty text', [answer(1, '许先生'), answer(2, ''), answer(3, 0)], true],
  ['nothing', [answer(1, '许先生'), answer(3, 0)], true],
  ['another answer', [answer(1, '许先生'), answer(2, '甲'), answer(3, 0)], false],
  ['nothing, not even for the 0 of a slider', [answer(1, '许先生')], false],
])('a stored result is compared if the server returns %s for an item without an answer', async (_name, formItemInfos, isSame) => {
  const result = { resultId: 5, voteCode: 'WA1', formItemInfos } as WjResultDetail
  vi.mocked(getResultDetail).mockResolvedValue({ code: '0000', msg: '', data: [result] })
  expect(await findResult(sent)).toBe(isSame ? result : undefined)
})
