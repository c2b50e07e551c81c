// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import type { VoterHouse } from '@/common/api/pollElectors'
import { offlineUpdateOwnerChangedInfo, voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { tagsToChoose } from '@/features/canvass/tagsToChoose'
import { cannotTell } from '@/mixins/saving/attempts'
import { navigateBack } from '@/runtime'
import { openPage } from '@/runtime/testing/openPage'
import { useVisitedHouse } from './useVisitedHouse'
import { blankAppointment, blankForm, correctedVisit, doorVisit, faultIn } from './visitForm'

/**
 * The house that the tests share. The visit is built from its two codes, and the hand-over test at
 * the end matches an owner change against `custCode`.
 */
const house = { custCode: 'C1', houseCode: 'H1' } as VoterHouse
const about = { house, subjectCode: 'S1', tags: [] }
/**
 * Builds a visit from blank forms, so that a test names just the fields it is about. `more`
 * replaces parts of `about`, for instance the tags.
 */
const visit = (form = {}, appointment = {}, more = {}) =>
  doorVisit({ ...blankForm(), ...form }, { ...blankAppointment(), ...appointment }, { ...about, ...more })

// The results 100 and 101 take a code. With the other results listed here a typed code is dropped,
// even though the form still holds it.
test.each([
  [100, 'K1'],
  [101, 'K1'],
  [102, ''],
  [104, ''],
  [105, ''],
  [108, ''],
  [109, ''],
])('with the result %i a typed code is sent as %j', (visitResult, joinCode) => {
  // The spaces around the code show that it is trimmed before it is sent.
  expect(visit({ visitResult, joinCode: ' K1 ' }).joinCode).toBe(joinCode)
})

// The first case uses the preset result of the blank form, which takes a code but isn't a vote, so
// the mark is dropped.
test('only a collected vote can be marked as the vote that counts', () => {
  expect(visit({ basisFlag: true }).basisFlag).toBe(false)
  expect(visit({ basisFlag: true, visitResult: 100 }).basisFlag).toBe(true)
})

test("chosen phrases are sent, but not the server's own", () => {
  // The first and third phrases both start out checked, but the third is locked. That is why it is
  // missing from the list that is sent below.
  const tags = tagsToChoose([
    { code: '1', type: 1, text: '出租', earlierFlag: true },
    { code: '2', type: 1, text: '晚上在家' },
    { code: '10', type: 1, text: '独居老人', laterFlag: true },
  ])
  expect(tags.map(({ checked }) => checked)).toEqual([true, false, true])
  // The exact match also shows that helper fields such as `checked` and `earlierFlag` don't reach
  // the server.
  expect(visit({}, {}, { tags }).tagList).toEqual([{ code: '1', type: 1, text: '出租' }])
})

test('a return visit is sent only if it is switched on', () => {
  const agreed = { appointDate: '2025-03-08 10:00:00', appointType: 1, appointContent: '补签' }
  expect(visit({}, agreed)).not.toHaveProperty('appointDate')
  expect(visit({}, { ...agreed, appointFlag: true })).toMatchObject({ ...agreed, appointFlag: true })
})

test('a corrected visit creates no second return visit; if the appointment has changed, the user is asked', () => {
  const agreed = { appointFlag: true, appointDate: '2025-03-08 10:00:00', appointContent: '补签' }
  const earlier = visit({}, agreed)
  const remark = { remark: '周末再来' }
  // `toEqual` treats undefined properties as missing, so the cleared appointment equals a visit
  // that never had one. The new remark is still sent.
  expect(correctedVisit(visit(remark, agreed), earlier)).toEqual(visit(remark))
  // Here the earlier visit had no appointment, so the return visit is new and is sent in full.
  expect(correctedVisit(visit(remark, agreed), visit())).toEqual(visit(remark, agreed))
  // Two kinds of change: another date, and an appointment that has been switched off since.
  for (const now of [{ ...agreed, appointDate: '2025-03-09 10:00:00' }, {}])
    expect(() => correctedVisit(visit(remark, now), earlier)).toThrow(expect.objectContaining(cannotTell))
})

// The last row holds a single space as content. `doorVisit` trims it, so it counts as missing.
test.each([
  ['a code if the meeting requires one', visit({ visitResult: 100 }), true, '请输入投票码'],
  ['no code if the meeting requires none', visit({ visitResult: 100 }), false, undefined],
  ['no code if the household took none', visit({ visitResult: 104 }), true, undefined],
  ['the time of a return visit', visit({}, { appointFlag: true, appointContent: '补签' }), false, '请选择预约回访时间'],
  [
    'the content of a return visit',
    visit({}, { appointFlag: true, appointDate: '2025-03-08 10:00:00', appointContent: ' ' }),
    false,
    '请输入预约回访内容',
  ],
])('a visit needs %s', (_what, sent, needsCode, fault) => {
  expect(faultIn(sent, needsCode)).toBe(fault)
})

test.each([
  ['of this house', { custCode: 'C1', totalName: '陈慕华' }, '陈慕华'],
  ['of another house, accepted late', { custCode: 'C2', totalName: '陈慕华' }, undefined],
])('the visit takes over an owner change only for its own house: a change %s', async (_which, changed, totalName) => {
  // The house loads again after the change. A real request would fail only after the test, and its log would end the test run.
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
  // Must come before the page opens, because `useVisitedHouse` reads the house once during setup.
  voterBaseInfo.put(house)
  const visited = await openPage(() => useVisitedHouse('S1').house)
  offlineUpdateOwnerChangedInfo.ask()
  // A second page on top of the visit answers, like the page on which the owner is corrected.
  await openPage(() => offlineUpdateOwnerChangedInfo.put(changed))
  await navigateBack()
  // In the second row `totalName` is undefined, which `toEqual` treats as missing, so the house
  // must be unchanged.
  expect(visited.value).toEqual({ ...house, totalName })
  vi.unstubAllGlobals()
})
