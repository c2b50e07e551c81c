/*
 * Checks the texts and the sorted files that the summary of a trial shows for each question.
 */
import { expect, test } from 'vitest'
import type { SentQuestion } from '@/common/api/wjSheet'
import { normalizeSurveyQuestion } from '@/features/survey/surveySheet'
import { answersInWords } from './answersInWords'

const file = (fileName: string) => ({ fileName, name: fileName, url: `https://x/${fileName}` })

test('each visible question has its answer as text, with files sorted by kind', () => {
  // The first question is a paragraph and must be missing from the result, so `told[0]` below is
  // the question with files.
  const questions: SentQuestion[] = [
    { code: 'text', type: 3 },
    { code: 'files', type: 8 },
    { code: 'fee', type: 10, expand: { unit: '元' } },
    { code: 'photos', type: 22 },
    { code: 'none', type: 8 },
  ]
  // A fee of 0 is an answer: it must read "0元" and not count as unanswered. The capitals in
  // "a.PNG" check that the case of an ending doesn't matter.
  const answers = { files: ['a.PNG', 'b.mp4', 'c.pdf'].map(file), fee: 0 }
  const told = answersInWords(questions.map(normalizeSurveyQuestion), answers)
  expect(told.map(({ code, answerText }) => `${code}: ${answerText}`)).toEqual([
    'files: 已上传3个文件',
    'fee: 0元',
    'photos: 未填写',
    'none: 未填写',
  ])
  expect(told[0]).toMatchObject({
    imageUrlList: ['https://x/a.PNG'],
    videoList: [{ fileName: 'b.mp4' }],
    fileList: [{ fileName: 'c.pdf' }],
  })
})
