/*
 * Tests the survey services through their routes, with one login for the whole run and a reset
 * before each test. The tests write through one route and then read the effect through others: an
 * entered answer, for example, is looked up in the household row, the records, the text messages,
 * the visits and the turnout. One survey has a list of participants and the other has none,
 * because answers find their record differently in the two.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { AnswerRecord, ParticipantRow } from '@/common/api/wjAnswers'
import type { SurveyRow } from '@/common/api/wjSurvey'
import { codeOf, get, login, post, reset, sentSms } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const surveyCode = 'WJ2001'
const withoutList = 'WJ2002'

const survey = async (code: string): Promise<SurveyRow> => get('/wj/survey/info', { surveyCode: code })
/**
 * Takes the first hit, so the address has to be exact enough to put the wanted household first.
 */
const participant = async (house: string): Promise<ParticipantRow> =>
  (await post('/wj/answer/page', { surveyCode, search: house, joinCode: '', pageNo: 1, pageSize: 20 })).data[0]
const recordsOf = ({ code }: ParticipantRow): Promise<AnswerRecord[]> =>
  post('/wj/participant/answer/list', { participantCode: code, statusList: [2, 3, 4] })
const records = async (joinCode = ''): Promise<AnswerRecord[]> =>
  (await post('/wj/answer/no/participant/page', { surveyCode: withoutList, joinCode, pageNo: 1, pageSize: -1 })).data

/**
 * Shared by two tests, which add the participant and override single fields. The questions are
 * deliberately not in the order in which the reply lists them.
 */
const sheet = {
  surveyCode,
  answerChannel: 3,
  smsAdvice: true,
  voiceUrl: '/oss/group1/call.wav',
  answerResults: [
    { questionCode: 'S01', values: ['S01-3'] },
    { questionCode: 'S12', values: ['P1', 'P12', 'P121'] },
    { questionCode: 'S06', values: ['2.4'] },
  ],
}

it('an answer entered by staff shows in the record, the household, its visits and the shares, until it is deleted', async () => {
  // Read before the answer is entered: it serves as the base for the rise in turnout and for the
  // exact comparison after the deletion.
  const before = await survey(surveyCode)
  const { code: participantCode } = await participant('1幢1单元102室')
  await post('/wj/answer/custom/submit', { ...sheet, participantCode })

  const after = await participant('1幢1单元102室')
  expect(after.status).toBe(3)
  const [record] = await recordsOf(after)
  expect(record).toMatchObject({ joinCode: after.joinCodes, answerChannelText: '电话', useThisVote: true })
  expect(await sentSms()).toMatchObject([{ validCode: record!.joinCode }])
  expect((await post('/wj/survey/participant/visit/list', { participantCode }))[0]).toMatchObject({
    visitType: 1,
    voiceUrl: expect.stringContaining('call.wav'),
  })
  const answered = await survey(surveyCode)
  // One more household among 45 adds 100 / 45, about 2.22 points. A precision of 1 accepts a
  // difference below 0.05, which leaves room for rounding in the percent texts.
  expect(parseFloat(answered.votePercent!)).toBeCloseTo(parseFloat(before.votePercent!) + 100 / 45, 1)
  expect(parseFloat(answered.areaPercent!)).toBeGreaterThan(parseFloat(before.areaPercent!))
  const { answerQuestionContentResponseList: content } = await get('/wj/participant/answer/content', {
    surveyCode,
    submissionCode: record!.code!,
  })
  // S06 comes before S12 here although it was sent after it, so the texts don't follow the order
  // of sending. The three values of S12 become one path, and the number gets its unit.
  expect(content.map(({ text }: { text: unknown }) => text)).toEqual(['不满意', '2.4元/m²', '地下车库 / B2 层 / C 区'])

  const clear = { surveyCode, submissionCode: record!.code, invalidType: 2, invalidReason: '', voucherImageUrlList: [] }
  expect(await codeOf('/wj/participant/answer/clear', clear)).toBe('0000')
  // The same request is refused the second time, because the record has already been cleared.
  expect(await codeOf('/wj/participant/answer/clear', clear)).toBe('9999')
  expect((await participant('1幢1单元102室')).status).toBe(1)
  // Comparing the whole row shows that a cleared answer leaves no trace in either share.
  expect(await survey(surveyCode)).toEqual(before)
})

it('a known join code changes its record; a code that is unknown, used or of another household is refused', async () => {
  const joined = await participant('1幢1单元301室')
  // Yields only the result code: '0000' for accepted, '9999' for refused. The join code is
  // optional so that the last call can go without one.
  const bind = (participantCode: string | undefined, joinCode?: string) =>
    codeOf('/wj/participant/join/code/bind', {
      surveyCode,
      participantCode,
      status: 4,
      answerChannel: 2,
      joinCode,
      visitRemark: '手工录入',
    })
  expect(await bind(joined.code, 'Z00000')).toBe('9999')
  // The code is valid but belongs to unit 301, while the participant sent is unit 102.
  expect(await bind((await participant('1幢1单元102室')).code, joined.joinCode)).toBe('9999')
  // Blanks around the code and lower case must not matter. The call also shows that the two
  // refusals before it left the code usable.
  expect(await bind(joined.code, ` ${joined.joinCode!.toLowerCase()} `)).toBe('0000')
  expect(await recordsOf(joined)).toMatchObject([{ joinCode: joined.joinCode, status: 4 }])
  expect(await bind(joined.code, joined.joinCode)).toBe('9999')
  // Without a join code a new record is added, so the household has two afterwards.
  expect(await bind(joined.code)).toBe('0000')
  expect(await recordsOf(joined)).toHaveLength(2)
})

it('without a list of participants, an answer finds its record by join code or submission code, and the count is updated', async () => {
  // The test needs at least two records of status 2, since it uses up the first two below.
  const joined = (await records()).filter(({ status }) => status === 2)
  const { submissionCount } = await survey(withoutList)
  const submit = (given: object) => post('/wj/answer/custom/submit', { ...sheet, surveyCode: withoutList, smsAdvice: false, ...given })
  await submit({ participantCode: joined[0].code, joinCode: joined[0].joinCode })
  // No join code is sent here, so the record has to be found by its own code, passed as the
  // participant code.
  await submit({ participantCode: joined[1].code })
  for (const { joinCode } of joined.slice(0, 2))
    expect(await records(joinCode)).toMatchObject([{ joinCode, status: 3, channelText: '电话' }])
  // Neither code is given, so this answer adds a record. With the two records that moved from
  // status 2 to 3, the count rises by 3.
  await submit({ participantCode: '' })
  expect((await survey(withoutList)).submissionCount).toBe(submissionCount! + 3)
})

it('settings are read under the names of the reply, and the detail names the institution that keeps the evidence', async () => {
  // The fields picked out are those that the modify call expects under other names. What stays in
  // same has to come back unchanged.
  const { twcConfig, surveyRelateSubjectConfigList, phoneDayVoteTime, wechatDayVoteTime, ipDayVoteTime, ...same } = await get(
    '/wj/survey/config/get',
    {
      surveyCode,
      type: 1,
    },
  )
  const saved = {
    ...same,
    surveyCode,
    publicStatus: false,
    displayOnWechatMini: false,
    twcSwitch: true,
    chainChannel: 1,
    relateSubjectList: ['VS1201'],
  }
  await post('/wj/survey/online/config/modify', {
    ...saved,
    phoneDayAnswerTime: 8,
    wechatDayAnswerTime: wechatDayVoteTime,
    ipDayAnswerTime: ipDayVoteTime,
  })
  expect(twcConfig.chainChannel).toBe(2)
  expect(phoneDayVoteTime).toBe(3)
  // The related meetings are compared with the list read at the start, so this holds only while
  // VS1201 is the meeting already set there.
  expect(await get('/wj/survey/config/get', { surveyCode, type: 1 })).toEqual({
    ...same,
    displayOnWechatMini: false,
    phoneDayVoteTime: 8,
    wechatDayVoteTime,
    ipDayVoteTime,
    surveyRelateSubjectConfigList,
    twcConfig: { openSwitch: true, chainChannel: 1 },
  })
  expect(await get('/wj/survey/detail', { surveyCode })).toMatchObject({ surveyChainConfig: { notaryCompanyName: '互联网法院' } })
})
