import { describe, expect, test } from 'vitest'
import type { SurveyPageReply, SurveyRow } from '@/common/api/wjSurvey'
import { communityIdIn, describe as wordsOf, surveysIn } from './surveyList'

const row = { code: 'WJ1' }
const rows = [row]

test.each<[name: string, reply: object, page: object]>([
  ['in `data` itself', { data: rows, totalPage: 0, total: 1 }, { rows, pages: 0, total: 1 }],
  ['in `data.data`, counted there', { data: { data: rows, totalPage: 3, totalCount: 21 }, totalPage: 9 }, { rows, pages: 3, total: 21 }],
  ['in `data.list`, counted beside it', { data: { list: rows }, totalPage: 0, totalCount: 1 }, { rows, pages: 0, total: 1 }],
  ['beside `data`', { data: null, list: rows, total: 1 }, { rows, pages: undefined, total: 1 }],
  ['nowhere', { data: {} }, { rows: [], pages: 0, total: 0 }],
])('surveys stand %s', (_, reply, page) => expect(surveysIn(reply as SurveyPageReply)).toEqual(page))

test.each([['3001', 3001], ['null', null], ['undefined', null], ['', null], [undefined, null], ['A7', 'A7']])(
  'the community %s', (text, id) => expect(communityIdIn(text)).toBe(id))

describe('a card', () => {
  test.each<[Partial<SurveyRow>, object]>([
    [{ status: '6', dayCountdown: 1, hourCountdown: 5 }, { timeLeft: '距活动结束剩余 5 小时', statusText: '进行中' }],
    [{ status: 6, dayCountdown: 3, hourCountdown: 5 }, { timeLeft: '距活动结束剩余 3 天' }],
    [{ status: 5, dayCountdown: 3 }, { timeLeft: undefined }],
    [{ status: 3 }, { statusText: '未知' }],
    [{ submissionCount: 0 }, { answers: 0, answeredBy: '自由填写', title: '[-] ' }],
    [{ submissionCount: null }, { answers: undefined }],
    [{ submissionCount: 4, useParticipantFlag: true }, { answers: undefined, answeredBy: '关联参与者' }],
    [{ endDate: '2025-03-08 20:00:00' }, { period: ['', '2025-03-08 20:00'] }],
  ])('of %j', (survey, words) => expect(wordsOf({ ...row, ...survey })).toMatchObject(words))
})
