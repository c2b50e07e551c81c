/*
 * Checks the conversions between the server's survey settings and the forms of the settings tabs.
 * Stored data goes through a reader, sometimes with a change by the user, and then through the
 * function that builds the data to save. The satisfaction tests share one list of questions,
 * against which stored entries are matched by code.
 */
import { expect, test } from 'vitest'
import { offeredMeetings, onlineConfigToSave, readOnlineConfig } from './onlineForm'
import { personsOf, personTexts } from './persons'
import { ratedQuestions, readSatisfaction, satisfactionToSave, storedAs, whatSatisfactionLacks } from './satisfaction'

test('online settings are loaded and saved under different names and in different forms', () => {
  // A single `authType` becomes a list, and the empty limit falls back to 3. The person and the
  // meeting without a code are dropped.
  const form = readOnlineConfig({
    authType: 1,
    twcConfig: { openSwitch: true, chainChannel: 2 },
    phoneDayVoteTime: '',
    ownerModifyNotices: [{ userCode: 'P1', nick: '顾明远', mobile: '138' }, { name: '没有编号' }],
    surveyRelateSubjectConfigList: [{ subjectCode: 'VS1001' }, { title: '没有编号' }],
  })
  // A limit that the user has cleared gets its default again on saving. `publicStatus` has no
  // field in the form and follows `displayOnWechatMini`.
  expect(onlineConfigToSave({ ...form, ipDayVoteTime: undefined, displayOnWechatMini: false }, 'WJ1')).toMatchObject({
    surveyCode: 'WJ1',
    authType: [1],
    twcSwitch: true,
    chainChannel: 2,
    phoneDayAnswerTime: 3,
    ipDayAnswerTime: 5,
    displayOnWechatMini: false,
    publicStatus: false,
    relateSubjectList: ['VS1001'],
    ownerModifyNotices: [{ code: 'P1', name: '顾明远', phone: '138' }],
  })
  // A unit that is no number is sent as an empty string.
  expect(onlineConfigToSave({ ...form, chainChannel: 'court' }, 'WJ1').chainChannel).toBe('')
})

const meeting = { code: 'VS1001', title: '第一次业主大会' }

// An empty `code` must fall through to `subjectCode`, and `title` goes before `name`. Numeric
// codes become strings.
test.each([
  ['a page', { data: [{ ...meeting, name: 'VS' }], totalPage: 1 }, [meeting]],
  ['a list', [{ subjectCode: 'VS1001', name: '第一次业主大会' }], [meeting]],
  ['a list under another name', { data: null, rows: [{ code: '', subjectCode: 'VS1001', subjectName: '第一次业主大会' }] }, [meeting]],
  ['entries without a code or a title', { list: [{ title: '没有编号' }, { code: 7 }] }, [{ code: '7', title: '未命名业主大会' }]],
  ['nothing', undefined, []],
])('the meetings that can be linked are read from %s', (_name, answer, meetings) => {
  expect(offeredMeetings(answer)).toEqual(meetings)
})

test('a person without a name is shown by code, and a missing phone number leaves no empty brackets', () => {
  const persons = personsOf([{ code: 'P1', name: '顾明远' }, { code: 'P2', phone: '138' }, { code: 'P3' }])
  // The separators are already part of the texts, hence the empty string in `join`.
  expect(personTexts(persons).join('')).toBe('顾明远、P2（138）、P3')
})

/**
 * Type 15 can't be rated, so C is missing from `questions`. Stars run from 0 to their count, here
 * 5.
 */
const questions = ratedQuestions([
  { code: 'A', type: 5, optionList: [{ code: '1', text: '满意' }] },
  { code: 'B', type: 16, expand: { count: 5 } },
  { code: 'C', type: 15 },
])
const form = (...numeratorConfigList: object[]) => readSatisfaction({ numeratorConfigList })

test('questions are rated by options or by a range; questions that are no longer offered are left out', () => {
  expect(questions.map(({ code, min, max }) => [code, min, max])).toEqual([
    ['A', 0, 10],
    ['B', 0, 5],
  ])
  // B has no upper bound and gets 5 from its question.
  const stored = form({ questionCode: 'A', valueList: [1] }, { questionCode: 'B', minValue: '4' }, { questionCode: 'gone' })
  expect(satisfactionToSave(stored, questions, 'WJ1').numeratorConfigList).toEqual([
    { questionCode: 'A', valueList: ['1'], minValue: null, maxValue: null },
    { questionCode: 'B', valueList: [], minValue: 4, maxValue: 5 },
  ])
})

test('satisfied answers are loaded as they were saved', () => {
  // One entry serves both kinds of question: A keeps only the options, B only the range, with its
  // empty lower bound filled in.
  const blank = { valueList: ['1'], minValue: '', maxValue: '4' }
  const numeratorConfigList = questions.map((question) => storedAs({ ...blank, questionCode: question.code }, question))
  const sent = satisfactionToSave({ denominatorType: 1, numeratorConfigList }, questions, 'WJ1')
  expect(readSatisfaction(sent)).toEqual({ denominatorType: 1, numeratorConfigList })
})

// Without bounds, B covers its full range and lacks nothing. Bounds are compared as numbers, since
// '10' sorts before '9' as text. A lone minimum of 6 exceeds the question's maximum of 5.
test.each([
  [[{ questionCode: 'C' }], '请至少选择一个满意度题目'],
  [[{ questionCode: 'A' }], '请选择满意选项'],
  [[{ questionCode: 'B' }], undefined],
  [[{ questionCode: 'B', minValue: '4', maxValue: '4' }], undefined],
  [[{ questionCode: 'B', minValue: '10', maxValue: '9' }], '最小分数不能大于最大分数'],
  [[{ questionCode: 'B', minValue: '6' }], '最小分数不能大于最大分数'],
])('%j lacks %s', (numerators, missing) => {
  expect(whatSatisfactionLacks(questions)(form(...numerators))).toBe(missing)
})
