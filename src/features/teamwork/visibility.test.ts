/*
 * Checks how a server reply becomes a scope, and how that scope is then sent or put into words.
 * The replies pass through `scopeOfReply` first, which turns missing tags or people into empty
 * lists.
 */
import { expect, test } from 'vitest'
import { lastChoiceText, scopeLines, scopeOfReply, scopeRequest } from './visibility'

const tagList = [
  { code: 'A1', name: '甲组', relateUserCount: 2 },
  { code: 'B1', name: '乙组' },
]
const userList = [{ phone: '13800000001', name: '沈嘉宁' }]

test('a scope is sent with the codes of its tags, but without tags and people if its type needs none', () => {
  const scope = scopeOfReply({ type: 3, tagList, userList })
  expect(scopeRequest(scope)).toEqual({ type: 3, tagCodeList: ['A1', 'B1'], userList })
  // The lists are still filled here, so it is the type alone that drops them.
  expect(scopeRequest({ ...scope, type: 1 })).toEqual({ type: 1 })
  expect(scopeOfReply({ type: 3 })).toEqual({ type: 3, tagCodeList: [], userList: [] })
  expect(scopeLines(scope)).toEqual(['已选标签：甲组、乙组', '已选人员：沈嘉宁'])
})

// The last row has tags, but type 1 still offers nothing.
test.each([
  [{ type: 3, tagList, userList }, '上次选择：甲组、乙组，沈嘉宁'],
  [{ type: 3, userList }, '上次选择：沈嘉宁'],
  [{ type: 3, tagList }, '上次选择：甲组、乙组'],
  [{ type: 3 }, ''],
  [{ type: 1, tagList }, ''],
])('offers the last choice %#', (reply, text) => expect(lastChoiceText(scopeOfReply(reply))).toBe(text))
