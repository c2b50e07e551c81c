/*
 * Checks which result `questionsOf` shows for a choice. Each row changes one answer or its ballot,
 * and `resultOf` runs it through a fixed activity with a single question and choice. The last test
 * covers an answer whose question is gone.
 */
import { expect, it } from 'vitest'
import type { VoterAnswer, VoterBallot } from '@/common/api/vote'
import { questionsOf } from './voterBallots'

/**
 * The first kind has no questions, so question 7 is found only if the lists of all kinds are
 * joined.
 */
const activity = {
  kindLst: [{ voteLst: [] }, { voteLst: [{ voteId: 7, voteName: '更换电梯', choiceLst: [{ choiceId: 71, choiceValue: '同意方案' }] }] }],
}

/** Returns the shown result of a ballot with one choice. */
function resultOf(answer: Partial<VoterAnswer>, ballot: Partial<VoterBallot> = {}) {
  const dataList = [{ voteId: 7, voteCode: 'B1', ...answer }]
  return questionsOf({ voteCode: 'B1', channel: '上门', state: 1, dataList, ...ballot }, activity)[0].choices[0].result
}

/**
 * The server's own text, `choiceStatus`, must appear only for a status without a fixed text, such
 * as 0.
 */
const chosen = (status: number) => ({ voterChoiceList: [{ choiceId: 71, status, choiceStatus: '唱票中' }] })

// Rows without `voterChoiceList` have no matching choice, so the ballot code decides: A1 gives
// 未投票, B1 gives 待唱票. In the last row the state 0 of the ballot outweighs the recorded status 1.
it.each([
  ['an opinion', chosen(2), {}, '反对'],
  ['an opinion, with texts for the ids', { voteId: '7', voterChoiceList: [{ choiceId: '71', status: 2, choiceStatus: '' }] }, {}, '反对'],
  ['a number for its code', JSON.parse('{ "voteCode": 70001 }'), {}, '待唱票'],
  ['nothing chosen', chosen(4), {}, '未选'],
  ['with the majority', { ...chosen(4), fromMostCode: 2 }, {}, '从多'],
  ['not with the majority', { ...chosen(4), fromMostCode: 3 }, {}, '不从多'],
  ['not counted yet', chosen(0), {}, '唱票中'],
  ['not among the choices of an online ballot', { voteCode: 'A1' }, {}, '未投票'],
  ['not among the choices of another ballot', {}, {}, '待唱票'],
  ['an empty ballot', chosen(1), { state: 0 }, '未选'],
])('%s', (_what, answer, ballot, result) => {
  expect(resultOf(answer, ballot)).toBe(result)
})

it('an answer to a question that was removed has no title', () => {
  expect(questionsOf({ voteCode: 'B1', channel: '', state: 1, dataList: [{ voteId: 8, voteCode: 'B1' }] }, activity)).toEqual([
    { title: '', choices: [] },
  ])
})
