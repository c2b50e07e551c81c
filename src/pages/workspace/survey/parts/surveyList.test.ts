/*
 * Checks how a community id is read from a page address and which texts a survey's card shows. The
 * tested function is imported as wordsOf because vitest has a describe of its own.
 */
import { describe, expect, test } from 'vitest'
import type { SurveyRow } from '@/common/api/wjSurvey'
import { communityIdIn, describe as wordsOf } from './surveyList'

const row = { code: 'WJ1' }

// Numeric text becomes a number, while A7 can't be converted and stays text.
test.each([
  ['3001', 3001],
  ['null', null],
  ['undefined', null],
  ['', null],
  [undefined, null],
  ['A7', 'A7'],
])('the community id of %s', (text, id) => expect(communityIdIn(text)).toBe(id))

describe('a card', () => {
  // Each row lists only the fields that matter to it, since toMatchObject ignores the others. With
  // 1 day and 5 hours the card shows the hours, with 3 days and 5 hours the days.
  test.each<[Partial<SurveyRow>, object]>([
    [
      { status: '6', dayCountdown: 1, hourCountdown: 5 },
      { timeLeft: '距活动结束剩余 5 小时', statusText: '进行中' },
    ],
    [{ status: 6, dayCountdown: 3, hourCountdown: 5 }, { timeLeft: '距活动结束剩余 3 天' }],
    [{ status: 5, dayCountdown: 3 }, { timeLeft: undefined }],
    [{ status: 3 }, { statusText: '未知' }],
    [{ submissionCount: 0 }, { answers: 0, answeredBy: '自由填写', title: '[-] ' }],
    [{ submissionCount: null }, { answers: undefined }],
    [
      { submissionCount: 4, useParticipantFlag: true },
      { answers: undefined, answeredBy: '关联参与者' },
    ],
    [{ endDate: '2025-03-08 20:00:00' }, { period: ['', '2025-03-08 20:00'] }],
  ])('of %j', (survey, words) => expect(wordsOf({ ...row, ...survey })).toMatchObject(words))
})
