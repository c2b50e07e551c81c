import dayjs from 'dayjs'
import type { RepeatRule } from '@/common/api/schedules'
import { same } from '@/common/utils/copy'

export const repeats = { never: 0, daily: 1, weekly: 2, monthly: 3, yearly: 4, workdays: 5 }
/** Value of the entry for a custom rule. It is never sent. */
export const ownRule = 9

export const neverRepeats = (): RepeatRule => ({ repeatType: repeats.never, repeatValueList: [], repeatFrequency: 0, endRepeatDate: '' })

/** Names of the days, from Monday (1) to Sunday (7). */
export const weekDays = ['一', '二', '三', '四', '五', '六', '日'].map((numeral) => `周${numeral}`)
/** Units of the rules, by type. */
export const units = ['', '天', '周', '月', '年']

/** Returns the day that is preset in new rules: the day of the start, or today. */
function dayOf(start: string) {
  const day = dayjs(start || undefined)
  return { weekday: day.day() || 7, date: day.date(), month: day.month() + 1 }
}

/** Returns the preset days for a rule of this type. */
export function firstDays(repeatType: number, start: string): number[] {
  const { weekday, date } = dayOf(start)
  return { [repeats.weekly]: [weekday], [repeats.monthly]: [date] }[repeatType] ?? []
}

/** Returns the preset rules with their texts, such as "每周三" for a start on a Wednesday. */
export function presets(start: string): { value: number; label: string; rule: RepeatRule }[] {
  const { weekday, date, month } = dayOf(start)
  const labels = ['不重复', '每天', `每${weekDays[weekday - 1]}`, `每月的${date}日`, `每年的${month}月${date}日`, '工作日重复(周一至周五)']
  return labels.map((label, value) => ({
    value,
    label,
    rule: {
      repeatType: value,
      repeatValueList: firstDays(value, start),
      repeatFrequency: value === repeats.never ? 0 : 1,
      endRepeatDate: '',
    },
  }))
}

const pattern = ({ repeatType, repeatFrequency, repeatValueList }: RepeatRule) => [repeatType, repeatFrequency, repeatValueList]

/** Returns the preset that equals a rule, apart from the end date. undefined: the rule is custom. */
export const presetOf = (rule: RepeatRule, start: string) => presets(start).find((preset) => same(pattern(preset.rule), pattern(rule)))

export const daysText = ({ repeatType, repeatValueList }: Pick<RepeatRule, 'repeatType' | 'repeatValueList'>) =>
  repeatValueList.map((day) => (repeatType === repeats.weekly ? weekDays[day - 1] : `${day}日`)).join('、')

/** Describes a custom rule, such as "每2周的周一、周三重复". */
export function ownRuleText(rule: RepeatRule): string {
  const { repeatType, repeatFrequency } = rule
  const days = daysText(rule)
  return `每${repeatFrequency === 1 ? '' : repeatFrequency}${units[repeatType]}${days && `的${days}`}重复`
}

export const ruleText = (rule: RepeatRule, start: string) => presetOf(rule, start)?.label ?? ownRuleText(rule)

/** Tells whether a rule lacks its days. Weekly and monthly rules need at least one. */
export const lacksDays = ({ repeatType, repeatValueList }: RepeatRule) =>
  [repeats.weekly, repeats.monthly].includes(repeatType) && !repeatValueList.length
export const isRule = (rule: RepeatRule) => rule.repeatType !== repeats.never && !lacksDays(rule)

/** Returns the rule with which the sheet for a custom rule opens. */
export function ruleToWrite({ repeatType, repeatFrequency, repeatValueList }: RepeatRule): Omit<RepeatRule, 'endRepeatDate'> {
  if (repeatType === repeats.never) return { repeatType: repeats.daily, repeatFrequency: 1, repeatValueList: [] }
  if (repeatType === repeats.workdays) return { repeatType: repeats.weekly, repeatFrequency: 1, repeatValueList: [1, 2, 3, 4, 5] }
  return { repeatType, repeatFrequency: repeatFrequency || 1, repeatValueList: [...repeatValueList] }
}
