// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openPage, settle } from '@/runtime/testing/openPage'
import { useAnswerSheet } from './useAnswerSheet'

const withCar = { logicExpressionList: [{ relateCode: 'A', condition: 'EQUAL', valueList: ['有'] }] }

// Vitest moves this call above the imports. That works with `withCar` because it is read only when
// `getAnswerSheet` runs.
vi.mock('@/common/api/wjSheet', () => ({
  getAnswerSheet: async () => ({
    data: {
      questionList: [
        { code: 'A', type: 1, title: '有车吗' },
        { code: 'B', type: 1, title: '车牌', required: true },
      ],
      logicList: [{ questionCode: 'B', targetAction: 'SHOW', expressionList: [withCar] }],
    },
  }),
}))

test('a question that is hidden again neither blocks the sheet nor is sent', async () => {
  const sheet = await openPage(() => useAnswerSheet({ surveyCode: 'WJ1', folder: () => '' }))
  // The sheet loads asynchronously; before that its question list is empty.
  await settle()
  const [car, plate] = sheet.sheet.questionList
  // Sets the plate even while its question is hidden, so the stored answer must be kept out by
  // `answerResults`.
  const answer = (hasCar: string, number: string) => {
    sheet.setAnswer(car!, hasCar)
    sheet.setAnswer(plate!, number)
    return [sheet.validateQuestionList(), sheet.answerResults().map(({ values }) => values.join())]
  }
  // The required plate is shown but empty, which blocks the sheet.
  expect(answer('有', '')).toEqual([false, ['有', '']])
  expect(answer('无', '')).toEqual([true, ['无']])
  expect(answer('有', '浙A1')).toEqual([true, ['有', '浙A1']])
  // The plate is still stored, yet only the answer of the shown question is sent.
  expect(answer('无', '浙A1')).toEqual([true, ['无']])
})
