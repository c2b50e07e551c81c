/*
 * Checks how the details of a survey are worded when the server uses different field names, or
 * leaves fields empty or out.
 */
import { expect, test } from 'vitest'
import type { SurveyDetail } from '@/common/api/wjSurvey'
import { channelsText, contactsOf, linesOf } from './surveyDetail'

// The rows follow the order of precedence: texts, then codes, then the two plain texts. An empty
// list counts as missing. Codes may be strings or numbers, and 9, which has no name, stays as it
// is.
test.each<[Partial<SurveyDetail>, string]>([
  [{ answerChannelTextList: ['小程序'], answerChannelList: [2] }, '小程序'],
  [{ answerChannelTextList: [], answerChannelList: ['2', 3, 9] }, '上门|电话|9'],
  [{ answerChannelList: [], publishChannels: '网络、上门' }, '网络、上门'],
  [{ answerChannelText: '网络' }, '网络'],
  [{}, '暂无'],
])('the channels of %j', (survey, text) => expect(channelsText({ code: 'WJ1', ...survey })).toBe(text))

// A null in the first list must lead on to the second, and a missing phone number becomes an empty
// text.
test('persons in charge are found under each of their field names', () => {
  const survey = {
    code: 'WJ1',
    contactUserList: null,
    contactList: [{ contactName: '沈嘉宁', contactPhone: '138' }, { realName: '方志平' }],
  }
  expect(contactsOf(survey)).toEqual([
    { name: '沈嘉宁', phone: '138' },
    { name: '方志平', phone: '' },
  ])
})

// Zero is a real value and must not turn into the dash for a missing one.
test.each<[Partial<SurveyDetail>, string[]]>([
  [{ totalRights: 0, totalRightsArea: 0 }, ['0', '0m²']],
  [{}, ['-', '-']],
])('the participants and their area in %j', (survey, texts) => {
  // Without `useParticipantFlag` both lines would be undefined, whatever the numbers.
  const lines = new Map(linesOf({ code: 'WJ1', useParticipantFlag: true, ...survey }))
  expect([lines.get('参与者总数'), lines.get('投票权总面积')]).toEqual(texts)
})
