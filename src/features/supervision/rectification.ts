import type { RectifyCondition, SupervisionRectifyConfig } from '@/common/api/supervision'
import type { DetailRow, FieldValue, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { isRecord, listOf, textOf } from './storedText'

export const byInspector = 2
const byRule = 3

/** Returns the settings with `judgeType` as a number. Settings may be nested in `config`, where they take precedence. */
export function normalizeRectifyConfig(sent: unknown): SupervisionRectifyConfig {
  if (!isRecord(sent)) return { judgeType: 1 }
  const { config, ...rules } = sent as SupervisionRectifyConfig
  const nested = isRecord(config) ? (config as SupervisionRectifyConfig) : {}
  return { ...rules, ...nested, judgeType: Number(nested.judgeType ?? rules.judgeType) || 1 }
}

const comparisons: Record<string, (answer: number, value: number) => boolean> = {
  '': (answer, value) => answer < value,
  '<': (answer, value) => answer < value,
  '>': (answer, value) => answer > value,
  '<=': (answer, value) => answer <= value,
  '>=': (answer, value) => answer >= value,
  '==': (answer, value) => answer === value,
}

function conditionHolds(condition: RectifyCondition | null, answer: number): boolean {
  const value = textOf(condition?.value).trim() ? Number(condition!.value) : NaN
  return !Number.isNaN(value) && Boolean(comparisons[textOf(condition!.op)]?.(answer, value))
}

/** Tells whether a value must be put right according to the rules of its field. */
function ruleHolds(
  { type, rawType, rectifyConfig, multiple }: SupervisionFormField,
  value: FieldValue | undefined,
  profile: FormProfile,
): boolean {
  if (rectifyConfig.judgeType !== byRule) return false
  if (type === 'select') {
    const calling = profile.rectifyingValues(rectifyConfig, multiple, profile)
    return (Array.isArray(value) ? value : [value]).some((answer) => calling.includes(textOf(answer)))
  }
  if (rawType !== 'number' && rawType !== 'rate') return false
  const answer = textOf(value).trim() ? Number(value) : NaN
  if (Number.isNaN(answer) || (rawType === 'rate' && answer <= 0)) return false
  return listOf<NonNullable<SupervisionRectifyConfig['conditionGroups']>[number]>(rectifyConfig.conditionGroups).some((group) => {
    const conditions = listOf<RectifyCondition | null>(group?.conditions)
    return conditions.length > 0 && conditions.every((condition) => conditionHolds(condition, answer))
  })
}

/**
 * Tells whether a field has something to put right. Either the inspector has turned on its switch (`isSwitchedOn`), or the rules of
 * the field say so. In a table, a single such cell is enough.
 */
export function isFieldNeedRectify(
  field: SupervisionFormField,
  value: FieldValue | undefined,
  isSwitchedOn: boolean,
  profile: FormProfile,
): boolean {
  if (field.showSetting && isSwitchedOn) return true
  if (field.type !== 'detail') return ruleHolds(field, value, profile)
  return listOf<DetailRow>(value).some((row) => field.children.some((column) => ruleHolds(column, row[column.id], profile)))
}
