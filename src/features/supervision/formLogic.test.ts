/*
 * Checks the display rules at three levels: single conditions, whole rules with their effect on
 * dimensions and items, and repeated passes. Small builders make the rules, and a fixed set of
 * three items in two dimensions serves as the form. The remaining tests cover the warning about
 * unknown codes and the text sent for emptied items.
 */
import { expect, test, vi } from 'vitest'
import type { FormLogicGroup, FormLogicRule } from '@/common/api/supervision'
import {
  emptyLogicFieldValue,
  evaluateLogicExpression,
  isLogicVisible,
  type LogicItemMeta,
  resolveLogicVisibility,
  warnOfUnknownCodes,
} from './formLogic'

const meta = (rawType: string, multiple = false, dimensionCode = 'D1'): LogicItemMeta => ({ rawType, multiple, dimensionCode })

// Some cases need a closer look. The answers a, a differ from a, b although both lists have two
// entries. A "select" that isn't multiple is judged by its first entry, so x, y equals x. A rating
// of 0 is an answer, and so is `false` in a table cell, whereas `_uuid` alone leaves a row empty.
// An operator that isn't known never holds.
test.each<[rawType: string, value: unknown, condition: string, valueList: (string | number)[], holds: boolean]>([
  ['checkbox', ['a', 'b'], 'EQUAL', ['b', 'a'], true],
  ['checkbox', ['a', 'b'], 'EQUAL', ['a'], false],
  ['checkbox', ['a', 'a'], 'EQUAL', ['a', 'b'], false],
  ['checkbox', '["a"]', 'CONTAINS', ['a', 'c'], true],
  ['checkbox', ['a'], 'CONTAINS', [], false],
  ['checkbox', ['a'], 'NOT_CONTAINS', [], true],
  ['checkbox', ['5'], 'GREATER', [1], false],
  ['input', '1.0', 'EQUAL', [1], true],
  ['input', 'abc', 'EQUAL', ['ABC'], false],
  ['input', '', 'EQUAL', [], true],
  ['input', '', 'NOT_EQUAL', [], false],
  ['number', ' 10 ', 'GREATER', ['9'], true],
  ['number', '十', 'GREATER', ['9'], false],
  ['number', '9', 'greater_equal', ['9'], true],
  ['input', '东大门', 'CONTAINS', ['北', '大门'], true],
  ['input', '东大门', 'CONTAINS', [], false],
  ['select', ['x', 'y'], 'EQUAL', ['x'], true],
  ['rate', 0, 'IS_EMPTY', [], false],
  ['image', '[]', 'IS_EMPTY', [], true],
  ['image', [{ name: '没有地址' }], 'NOT_EMPTY', [], false],
  ['image', [{ url: '/a.png' }], 'NOT_EMPTY', [], true],
  ['detail', [{ _uuid: '1', a: ' ' }], 'IS_EMPTY', [], true],
  ['detail', [{ _uuid: '1', a: false }], 'IS_EMPTY', [], false],
  ['input', 'a', 'BEGINS_WITH', ['a'], false],
])('%s %j %s %j: %s', (rawType, value, condition, valueList, holds) => {
  expect(evaluateLogicExpression(value, meta(rawType), { relateCode: 'X', condition, valueList })).toBe(holds)
})

const when = (relateCode: string, condition: string, ...valueList: string[]): FormLogicGroup => ({
  logicExpression: [{ relateCode, condition, valueList }],
})
/**
 * The default target type 2 stands for an item; the cases below pass 1 or "1" for a dimension.
 */
const rule = (targetAction: string, targetCode: string, group: FormLogicGroup, targetType: number | string = 2): FormLogicRule => ({
  targetType,
  targetAction,
  targetCode,
  logicExpressionGroupList: [group],
})

/**
 * C is the only item in D2, so hiding D2 must hide C too.
 */
const items = { A: meta('radio'), B: meta('input'), C: meta('input', false, 'D2') }
/**
 * The snapshot below sets A to "x", so `yes` holds and `no` doesn't.
 */
const yes = when('A', 'EQUAL', 'x')
const no = when('A', 'EQUAL', 'z')

// In the case of the hidden item, B still counts as filled in the first pass, so D2 is shown. The
// second pass sees B as empty and hides D2, and C with it.
test.each<[name: string, rules: FormLogicRule[], hidden: string[]]>([
  ['without rules everything is shown', [], []],
  ['hiding wins over showing', [rule('SHOW', 'B', yes), rule('HIDE', 'B', yes)], ['B']],
  ['an item with rules that show it needs such a rule that holds', [rule('SHOW', 'B', no), rule('HIDE', 'B', no)], ['B']],
  ['one of several rules that show an item is enough', [rule('SHOW', 'B', no), rule('SHOW', 'B', yes)], []],
  ['a dimension hides its items, whatever their own rules say', [rule('HIDE', 'D2', yes, '1'), rule('SHOW', 'C', yes)], ['C', 'D2']],
  ['a hidden item counts as empty', [rule('SHOW', 'B', no), rule('SHOW', 'D2', when('B', 'NOT_EMPTY'), 1)], ['B', 'C', 'D2']],
  ['a rule about an unknown item is ignored', [rule('SHOW', 'B', when('Z', 'NOT_EMPTY'))], []],
  ['a rule without conditions is ignored', [rule('SHOW', 'B', {})], []],
  ['a group may contain groups', [rule('HIDE', 'B', { condition: 'OR', logicExpressionGroup: [no, yes] })], ['B']],
  ['all conditions of a group must hold', [rule('HIDE', 'B', { condition: 'and', logicExpressionGroup: [no, yes] })], []],
])('%s', (_name, logicList, hidden) => {
  const { visibleDimensionMap, visibleItemMap } = resolveLogicVisibility({ logicList, itemMetaMap: items, snapshot: { A: 'x', B: '有' } })
  // The maps can be merged because no dimension here shares its code with an item.
  const all = { ...visibleDimensionMap, ...visibleItemMap }
  expect(
    Object.keys(all)
      .filter((code) => !isLogicVisible(all, code))
      .sort(),
  ).toEqual(hidden)
})

test('rules that depend on each other stop after a number of passes', () => {
  // B needs an empty C, and C needs a filled B. Pass 1 sees both filled and hides B. Pass 2 sees B
  // empty and hides C as well. Pass 3 sees both empty and shows B again.
  const logicList = [rule('SHOW', 'B', when('C', 'IS_EMPTY')), rule('SHOW', 'C', when('B', 'NOT_EMPTY'))]
  const shown = (maxIterations: number) =>
    resolveLogicVisibility({ logicList, itemMetaMap: items, snapshot: { B: '1', C: '1' }, maxIterations }).visibleItemMap
  // The 0 falls back to ten passes. Pass 4 shows both items, and the loop ends there because
  // nothing is hidden.
  expect([1, 2, 3, 0].map((passes) => shown(passes)).map(({ B, C }) => [B, C])).toEqual([
    [false, true],
    [false, false],
    [true, false],
    [true, true],
  ])
})

test('a rule with an unknown code is logged in the console', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // "Or" is accepted, since the letter case of a group's condition doesn't matter.
  warnOfUnknownCodes([rule('SHOW', 'B', yes), rule('HIDE', 'B', { ...no, condition: 'Or' })])
  expect(warn).not.toHaveBeenCalled()
  // Each rule has one unknown code: the operator "EQ", the action "show" in small letters, and a
  // target type that isn't a number.
  warnOfUnknownCodes([rule('SHOW', 'B', when('A', 'EQ')), rule('show', 'B', yes), rule('SHOW', 'B', yes, 'ITEM')])
  expect(warn).toHaveBeenCalledTimes(3)
})

// A "file" gives a list even when it isn't marked as multiple, whereas a "select" does so only
// when it is.
test.each([
  ['checkbox', false, '[]'],
  ['select', true, '[]'],
  ['select', false, ''],
  ['file', false, '[]'],
  ['detail', false, '[]'],
  ['input', false, ''],
])('an emptied %s (multiple: %s) is %j', (kind, multiple, text) => expect(emptyLogicFieldValue(meta(kind, multiple))).toBe(text))
