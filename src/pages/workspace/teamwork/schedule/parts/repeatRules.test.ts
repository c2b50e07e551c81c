/*
 * Checks the texts of repeat rules, the preset entries and the rule with which the custom sheet
 * opens. The clock is fixed before each test, because presets without a start take their day from
 * today.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { RepeatRule } from '@/common/api/schedules'
import { firstDays, ownRuleText, presets, ruleText, ruleToWrite } from './repeatRules'

// A Wednesday, for the texts of the presets.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-05-15T10:00:00') }))
afterEach(() => void vi.useRealTimers())

/**
 * The end date stays empty, since the comparison with the presets leaves it out.
 */
const rule = (repeatType: number, repeatFrequency: number, ...repeatValueList: number[]): RepeatRule => ({
  repeatType,
  repeatFrequency,
  repeatValueList,
  endRepeatDate: '',
})

it('the texts of the presets name the day of the start, or today', () => {
  expect(presets('').map(({ label }) => label)).toEqual([
    '不重复',
    '每天',
    '每周三',
    '每月的15日',
    '每年的5月15日',
    '工作日重复(周一至周五)',
  ])
  // 2 June 2024 is a Sunday, for which dayjs gives 0; the rules need 7.
  const [, , weekly, monthly] = presets('2024-06-02 09:00')
  expect([weekly!.label, weekly!.rule.repeatValueList, monthly!.rule.repeatValueList]).toEqual(['每周日', [7], [2]])
})

/**
 * The same rule reads differently by start: `rule(2, 1, 5)` equals the weekly preset [5] on this
 * Friday, but on the Saturday the preset is [6], so the custom text is used.
 */
const friday = '2024-05-17 09:00'
const saturday = '2024-05-18 09:00'
it.each([
  [rule(0, 0), friday, '不重复'],
  [rule(1, 1), friday, '每天'],
  [rule(1, 3), friday, '每3天重复'],
  [rule(2, 1, 5), friday, '每周五'],
  [rule(2, 1, 5), saturday, '每周的周五重复'],
  [rule(2, 2, 1, 3), friday, '每2周的周一、周三重复'],
  [rule(3, 1, 17), friday, '每月的17日'],
  [rule(3, 1, 17), saturday, '每月的17日重复'],
  [rule(3, 1, 1, 15), friday, '每月的1日、15日重复'],
  [rule(4, 1), saturday, '每年的5月18日'],
  [rule(4, 2), friday, '每2年重复'],
  [rule(5, 1), friday, '工作日重复(周一至周五)'],
])('%o with a start at %s reads %s', (given, start, text) => expect(ruleText(given, start)).toBe(text))

it('a custom rule begins with the present rule; workdays become days of the week', () => {
  expect(ruleToWrite(rule(0, 0))).toEqual({ repeatType: 1, repeatFrequency: 1, repeatValueList: [] })
  expect(ownRuleText({ ...ruleToWrite(rule(5, 1)), endRepeatDate: '' })).toBe('每周的周一、周二、周三、周四、周五重复')
  expect([firstDays(2, saturday), firstDays(3, saturday), firstDays(4, saturday)]).toEqual([[6], [18], []])
})
