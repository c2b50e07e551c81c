/*
 * Checks that the older vote routes agree with one another. The stored rules are read first and
 * then sent back in the query, with and without changes, to see how the counts move.
 */
import { beforeAll, expect, it } from 'vitest'
import { get, login, post } from '../../testing/calls'

beforeAll(() => login())

it('the older service counts the same votes, with the rules in the query', async () => {
  const subjectInsId = 1107
  const { srVoteAndChoices } = await get('/vote/party/querySrSubjectDetail.do', { subjectInsId })
  const stored = await get('/vote/party/getNewFromMostReportConfig.do', { subjectInsId })
  const choice = async (rules: object) => {
    // Later spreads win: the stored rules override the defaults, and the rules of the call
    // override both.
    const query = { subjectInsId, voteId: srVoteAndChoices[0].voteId, channel: 1, isNotConfig: false, ...stored, ...rules }
    return (await get('/vote/party/getNewVoteNumAreaReport.do', query)).reportData.voteResultLst[0].choiceReportLst[0]
  }
  const [moved, apart] = [await choice({}), await choice({ passiveToToAbandon: false, passiveFromMost: false })]
  expect(stored).toMatchObject({ passiveToToAbandon: true, passiveFromMost: true })
  expect(moved.abandonNum - apart.abandonNum).toBeGreaterThan(0)
  // Votes may only change groups: if 30 more abstain, 30 fewer must be without a choice.
  expect(moved.abandonNum - apart.abandonNum).toBe(apart.noChoiceNum - moved.noChoiceNum)

  const [{ analysisData }] = (await post('/vote/org/subject/new/list.do', { subjectInsId })).rstLst
  expect(analysisData.reduce((sum: number, { totalPeople }: { totalPeople: number }) => sum + totalPeople, 0)).toBe(1000)
})
