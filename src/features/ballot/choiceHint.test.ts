/*
 * Checks the hint by a table: each row passes one set of limits through choiceHint and compares
 * the whole string, punctuation included.
 */
import { expect, test } from 'vitest'
import { choiceHint } from './choiceHint'

const party = (members: number, min: number, max: number) => ({ members, min, max })

// With 3 options, limits of 1 to 3 name only the minimum, as the maximum excludes nothing; with 5
// options they give 1-3. A maximum of 9 for 5 options leaves the topic's own part empty, so the
// party text stands alone, without 其中.
test.each([
  [{ options: 3, min: 2, max: 2 }, '请您选择2个（赞同票）'],
  [{ options: 3, min: 0, max: 3 }, '您最多可选择3个（赞同票）'],
  [{ options: 3, min: 0, max: 4 }, ''],
  [{ options: 3, min: 1, max: 3 }, '请您至少选择1个（赞同票）'],
  [{ options: 5, min: 1, max: 3 }, '请您选择1-3个（赞同票）'],
  [{ options: 5, min: -1, max: 3 }, '您最多可选择3个（赞同票）'],
  [{ options: 5, min: 2, max: -1 }, '请您至少选择2个（赞同票）'],
  [{ options: 5, min: -1, max: -1 }, ''],
  [{ options: 5, min: 0, max: null }, ''],
  [{ options: 5, min: 1, max: 2, party: party(3, 1, 2) }, '请您选择1-2个（赞同票），其中党员可选1-2个'],
  [{ options: 5, min: 1, max: 2, party: party(3, 0, 2) }, '请您选择1-2个（赞同票），其中党员至多可选2个'],
  [{ options: 5, min: 1, max: 2, party: party(3, 0, 3) }, '请您选择1-2个（赞同票）'],
  [{ options: 5, min: 0, max: 9, party: party(3, 2, 3) }, '党员至少选择2个'],
  [{ options: 5, min: 0, max: 9, party: party(3, 1, -1) }, '党员至少选择1个'],
  [{ options: 5, min: 0, max: 9, party: party(3, -1, 1) }, '党员至多可选1个'],
  [{ options: 5, min: 0, max: 9, party: party(3, -1, -1) }, ''],
])('%o: %s', (limits, hint) => {
  expect(choiceHint(limits, '赞同')).toBe(hint)
})
