// @vitest-environment jsdom
import { expect, it, test } from 'vitest'
import type { CallVisitRecord } from '@/common/api/calls'
import { type Attempt, cannotTell } from '@/mixins/saving/attempts'
import { setStorage } from '@/runtime'
import { settle } from '@/runtime/testing/openPage'
import { checkCsCallAllow } from './callHours'
import { blankSummary, chooseResult, faultIn, takeBallot, visitFrom } from './callSummary'
import { realNumber } from './realNumber'
import { createVisitLookUp } from './visitLookUp'

test.each([
  ['08:59', false],
  ['09:00', true],
  ['12:29', true],
  ['12:30', false],
  ['13:59', false],
  ['14:00', true],
  ['20:29', true],
  ['20:30', false],
])('at %s owners may be called: %s', (time, allowed) => {
  // The text has no time zone, so it is read as local time, like the hours that are compared. The
  // 59 seconds show that seconds don't count: 12:29:59 is still allowed.
  expect(checkCsCallAllow(new Date(`2025-03-08T${time}:59`))).toBe(allowed)
})

/**
 * Encodes twice, because `realNumber` decodes twice. `encoding` affects the outer layer only.
 */
const encode = (text: string, encoding: BufferEncoding = 'base64') => Buffer.from(Buffer.from(text).toString('base64')).toString(encoding)

// The number is the field after the first "_". Text without "_" has no such field, and "%" makes
// the decoder throw; both give undefined.
test.each([
  ['fields in Chinese', encode('业主_13800007751_沈'), '13800007751'],
  ['letters of addresses, no padding', encode('业主??>_13800007751', 'base64url'), '13800007751'],
  ['no fields', encode('88003126'), undefined],
  ['something else', '%', undefined],
])('the real number in %s', (_what, ecData, number) => {
  expect(realNumber({ ecData })).toBe(number)
})

const called = { phoneNum: '138****7751', ecData: '' }
const house = { houseId: 7, houseName: '1幢', custCode: 'C7' }

it('each choice of "wrong number" is noted, and only this result has a type of fault', () => {
  const summary = { ...blankSummary(), house }
  chooseResult(summary, 310, called)
  chooseResult(summary, 310, called)
  expect(visitFrom(summary, 'K1')).toMatchObject({ errCallDetail: 1, remark: '号码错误【138****7751】;号码错误【138****7751】' })
  // Drops both entries of the number from `wrongNumbers`, so no copy of the note is kept. The
  // remark becomes empty and is sent as null.
  takeBallot(summary, [], called)
  expect(visitFrom(summary, 'K1')).toMatchObject({ visitResult: 306, errCallDetail: null, remark: null })
})

const [wrong, other] = ['号码错误【138****7751】', '号码错误【139****0002】']

test.each([
  [`下午在家;${wrong}`, '下午在家'],
  [`${wrong};${wrong};下午在家`, '下午在家'],
  [`${other};${wrong};${other}`, `${other};${other}`],
  [`下午在家;${wrong}明天再打;${wrong}`, '下午在家;明天再打'],
  ['下午在家; 明天再打;', '下午在家; 明天再打;'],
])('a corrected result removes the notes about the called number: %s', (remark, left) => {
  // One entry in `wrongNumbers` is enough to start the removal. It leaves no entry with this
  // masked number, so every copy of the note goes, however many the remark holds. Without a copy,
  // as in the last case, even the final ";" stays.
  const summary = { ...blankSummary(), remark, wrongNumbers: [called] }
  chooseResult(summary, 305, called)
  expect(summary.remark).toBe(left)
})

it('the note about another number stays, even if both numbers look alike', () => {
  const summary = blankSummary()
  const next = { ...called, ecData: 'next' }
  // Both numbers look the same, so the remark now holds three equal notes: one for `called`, two
  // for `next`.
  for (const number of [called, next, next]) chooseResult(summary, 310, number)
  // Removes the two entries of `next`. One entry with the same masked number is left, so the first
  // copy of the note stays.
  chooseResult(summary, 305, next)
  expect(summary.remark).toBe(wrong)
  chooseResult(summary, 305, called)
  expect(summary.remark).toBe('')

  // `wrongNumbers` is empty by now, so the same words in the remark count as typed text and aren't
  // touched.
  summary.remark = `家人说${wrong}`
  chooseResult(summary, 305, called)
  expect(summary.remark, 'typed by the telephonist').toBe(`家人说${wrong}`)
})

it('another result removes the ballot, and the result "voted" needs a ballot', () => {
  const summary = { ...blankSummary(), house }
  expect(faultIn(summary)).toBe('请先进行拨打')
  takeBallot(summary, [{ voteId: 1, corporalWish: 1, chioceLst: [] }])
  expect(faultIn(summary, called)).toBeUndefined()
  expect(visitFrom(summary, 'K1')).toMatchObject({ voteOnlineFlag: 1, userVoteInfos: [{ voteId: 1 }] })
  // Without a called number the notes are skipped, but the ballot is cleared before that. Choosing
  // 306 again doesn't bring it back.
  chooseResult(summary, 303)
  expect(visitFrom(summary, 'K1')).toMatchObject({ voteOnlineFlag: 0, userVoteInfos: null })
  chooseResult(summary, 306)
  expect(faultIn(summary, called)).toBe('还未填写投票内容，无法保存')
})

it('the mail address is sent only with the result "needs mail", but stays in the form', () => {
  const summary = { ...blankSummary(), house }
  // Safe to change in place, since `blankSummary` creates a new `express` object on each call.
  summary.express.contactName = '沈嘉宁'
  expect(visitFrom(summary, 'K1').express).toBeNull()
  chooseResult(summary, 319)
  expect(visitFrom(summary, 'K1').express).toEqual({ contactName: '沈嘉宁', contactPhone: null, contactAddress: null })
})

it.each([
  ["the user's call", '沈嘉宁', true],
  ["a colleague's call", '周启航', false],
  ['a call that names nobody', undefined, true],
])('after a lost response the list shows %s', async (_what, opName, counts) => {
  setStorage('userInfo', { name: '沈嘉宁' })
  const visit = { opName, visitResult: '已拨打' } as CallVisitRecord
  const replies = [[], [visit]]
  // The comparison accepts every visit, so the name of the caller decides the outcome.
  const { find } = createVisitLookUp(
    async () => ({ code: '0000', msg: '', data: replies.shift()! }),
    () => true,
  )
  await settle()
  const found = find({}, { earlier: [] as object[], since: Infinity } as Attempt<object>)
  // Turns a rejection into a value, so that one comparison covers both the found visit and
  // `cannotTell`.
  expect(await found.catch((failure) => failure)).toEqual(counts ? visit : cannotTell)
})
