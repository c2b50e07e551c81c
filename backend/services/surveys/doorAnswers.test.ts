/*
 * Tests that an answer taken at the door reaches everything that depends on it: the answer
 * records, the visits, the SMS and the readable content. One valid request serves as the base, and
 * each case overrides just the fields it is about.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { codeOf, get, login, post, reset, sentSms } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const path = '/wj/answer/offline/submit'
const answer = {
  surveyCode: 'WJ2001',
  custCode: 'C303100014',
  participantCode: 'WJ2001-C303100014',
  smsAdvice: true,
  content: { signImage: '' },
  answerResults: [{ questionCode: 'S01', values: ['S01-2'] }],
}

it('each answer that is taken at the door makes a new record with its own code, a visit and an SMS', async () => {
  const first = await post(path, answer)
  // The same household answers twice, the second time without an SMS, so the two results can be
  // told apart below.
  const { joinCode, submissionCode, ...second } = await post(path, { ...answer, smsAdvice: false })
  expect([joinCode, submissionCode, second.submissionId]).not.toContain(undefined)
  expect(first).not.toMatchObject({ joinCode })
  expect(first.submissionId).not.toBe(second.submissionId)
  const { participantCode, surveyCode } = answer
  const records = await post('/wj/participant/answer/list', { participantCode, statusList: [3] })
  // Records come newest first, and it is the second answer that counts, although the first one is
  // still listed.
  expect(records.slice(0, 2)).toMatchObject([{ joinCode, voteType: 2, useThisVote: true }, { joinCode: first.joinCode }])
  expect((await post('/wj/survey/participant/visit/list', { participantCode }))[0]).toMatchObject({
    visitType: 3,
    visitResult: 100,
    joinCode,
  })
  // Holds the first code alone, because the second request turned the SMS off.
  expect(await sentSms()).toMatchObject([{ validCode: first.joinCode }])
  const { answerQuestionContentResponseList: content } = await get('/wj/participant/answer/content', { surveyCode, submissionCode })
  expect(content).toMatchObject([{ text: '基本满意' }])
})

// Each case spoils one field of the valid request, so the refusal can be put down to that field.
it.each([
  ['a household that is not asked', { custCode: 'C1' }],
  ['no household', { custCode: '' }],
  ['a survey that has ended', { surveyCode: 'WJ2003' }],
])('is refused: %s', async (_case, given) => {
  expect(await codeOf(path, { ...answer, ...given })).toBe('9999')
})
