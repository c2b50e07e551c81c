// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { blankLog, draftToSend, isPublishedAs, logToEdit, logToPublish } from './logForm'

const tag = { code: 'BQ01', name: '财务', relateUserCount: 2 }
const told = { describe: '巡查\n完成', place: '东门', imageList: ['/1.png'], fileList: [{ name: '记录.pdf', url: '/1.pdf' }] }
/**
 * The end is null here to show that it comes back as an empty string when the draft is sent.
 */
const about = { code: 'NR1', memberList: [{ phone: '1', name: '林初' }], startDate: '2025-03-06 14:00', endDate: null }

// A draft holds the text, place and files at its top level, a published log holds them under
// `content`; `logToEdit` has to accept both.
it('a draft and a published log give the same form, and are sent back unchanged', () => {
  const visibility = { type: 3, tagList: [tag], userList: null }
  const draft = logToEdit({ ...about, ...told, visibility })
  expect(logToEdit({ ...about, content: told, visibility })).toEqual(draft)
  // Sending adds seconds to the start, reduces the tag to its code and turns the null `userList`
  // into an empty list.
  expect(draftToSend(draft, 'NR1')).toEqual({
    ...told,
    code: 'NR1',
    type: 1,
    memberList: about.memberList,
    startDate: '2025-03-06 14:00:00',
    endDate: '',
    visibilityRequest: { type: 3, tagCodeList: ['BQ01'], userList: [] },
  })
})

// The tag is given on purpose: without a type it must be dropped, leaving only type 1.
it('a log without a visibility is visible to all', () => {
  const visibility = { type: undefined as never, tagList: [tag] }
  expect(draftToSend(logToEdit({ ...about, visibility })).visibilityRequest).toEqual({ type: 1 })
})

it('the place of the project is used only if the log has none', () => {
  const node = { code: 'N1', status: 2, communityName: '学府雅居' }
  const placeOf = (place: string) => logToPublish({ ...blankLog({}), place, node }).place
  expect([placeOf(''), placeOf('东门')]).toEqual(['学府雅居', '东门'])
  // With neither a place nor a `communityName`, the place is an empty string rather than
  // undefined.
  expect(logToPublish({ ...blankLog({}), node: { ...node, communityName: undefined } }).place).toBe('')
  // Without a node, the key itself must be absent from the request.
  expect(logToPublish(blankLog({}))).not.toHaveProperty('nodeCode')
})

it('a published log is recognised at its node, whose code may come as a number', () => {
  const sent = { ...blankLog({}), node: { code: '31', status: 2 } }
  // The number 31 must match the string '31', while a null node code must not match.
  const isPublishedAt = (nodeCode: unknown) => isPublishedAs({ code: 'NR1', nodeCode } as never, sent)
  expect([31, 32, null].map(isPublishedAt)).toEqual([true, false, false])
})
