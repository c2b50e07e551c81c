/*
 * Checks how the outcome of a deletion is found when its response is lost. The mocked `change`
 * only runs `findOutcome`, so each call returns what the look-up says about result 5.
 */
import { expect, test, vi } from 'vitest'
import { getResultDetail, listResults } from '@/common/api/questionnaires'
import type { Change } from '@/mixins/saving/useChange'
import { useResultDeletion } from './useResultDeletion'

vi.mock('@/common/api/questionnaires', () => ({ getResultDetail: vi.fn(), listResults: vi.fn(), invalidateResult: vi.fn() }))
/** Every deletion loses its response: only the look-up tells the outcome. */
vi.mock('@/mixins/saving/useChange', () => ({
  useChange: () => ({ change: ({ findOutcome }: Change<number, unknown>) => (findOutcome as () => Promise<boolean>)() }),
}))

const result = { resultId: 5, projectKey: 'WQ1', voteCode: '1001' }
const reply = <Data>(data: Data) => ({ code: '0000', msg: '', data })

test.each([
  ['5', false],
  ['6', true],
])('with result %j on the list, result 5 is deleted: %s', async (listed, isGone) => {
  // The listed id is a text while `result` holds the number 5, so '5' must count as the same
  // result.
  vi.mocked(listResults).mockResolvedValue(reply({ data: [{ id: listed, voteCode: 1001 }] }) as never)
  vi.mocked(getResultDetail).mockResolvedValue(reply([{ resultId: listed }]) as never)
  // null checks the results under the vote code, '7' the participant's own results.
  for (const partakerId of [null, '7']) expect(await useResultDeletion({ partakerId })(result)).toBe(isGone)
})
