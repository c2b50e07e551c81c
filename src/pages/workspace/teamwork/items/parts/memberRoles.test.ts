/*
 * Checks that members survive the way through the role picker, which splits them into one entry
 * per role and joins them again, and the merge with a colleague's changes.
 */
import { expect, test } from 'vitest'
import type { ProjectMember } from '@/common/api/teamworkProjects'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import { entriesOf, memberRule, membersOf, sentMember } from './memberRoles'

const role = (value: string) => ({ value, name: `${value}长` })
const member = (phone: string, ...roles: string[]): ProjectMember => ({
  phone,
  name: `员工${phone}`,
  code: `C${phone}`,
  tagList: roles.map(role),
})

test('opening the picker changes no member: members that a colleague has removed stay removed, and roles that the colleague gave stay', () => {
  const before = [member('1', '甲', '乙'), member('2', '甲'), member('3', '乙')]
  const [first, second, third] = entriesOf(before)
  // The order is shuffled, and only member 1 really changes, by gaining 丙.
  const entries = [...entriesOf(before).slice(3), second!, first!, third!, { phone: '1', name: '员工1', tagValue: '丙' }]
  const form = { memberList: membersOf(entries, before) }
  expect(form.memberList.filter((one) => before.includes(one))).toHaveLength(2)
  // Meanwhile the colleague removed member 2, took 甲 from member 1 and gave 丁 to members 1 and 3.
  const now = [member('1', '乙', '丁'), member('3', '乙', '丁')]
  mergeLoaded(form, { memberList: before }, { memberList: now }, { mergeRules: { memberList: memberRule } })
  expect(form.memberList.map(sentMember)).toEqual([{ phone: '1', name: '员工1', type: 1, tagList: ['乙', '丁', '丙'] }, now[1]])
})

test('members without a role stay after the picker was open', () => {
  const before = [member('1', '甲'), member('2')]
  // Member 2 yields no entry, so it can only come back from `before`.
  expect(membersOf(entriesOf(before), before)).toEqual(before)
})
