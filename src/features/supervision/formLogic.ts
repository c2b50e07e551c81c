/*
 * Evaluates display rules against the values of a form and returns, for dimensions and for items,
 * which codes are shown. createFormLogic parses the rules once and sorts them by target; the
 * function it returns can then be called with one snapshot after another. In a pass, each rule is
 * followed from its root group down to single conditions, where a value is compared either as a
 * list of texts or as one text. Parsing replaces unknown types and actions with defaults, so
 * warnOfUnknownCodes has to look at the raw rules.
 */
import type { FormLogicExpression, FormLogicGroup, FormLogicRule } from '@/common/api/supervision'
import {
  logicActionHide,
  logicActionShow,
  logicConditionAnd,
  logicConditionOr,
  logicOpContains,
  logicOpEmpty,
  logicOpEqual,
  logicOperators,
  logicOpGreater,
  logicOpGreaterEqual,
  logicOpLess,
  logicOpLessEqual,
  logicOpNotContains,
  logicOpNotEmpty,
  logicOpNotEqual,
  logicTargetDimension,
  logicTargetItem,
} from '@/common/api/supervisionCodes'
import { firstSet, flatten, isRecord, listOf, type Members, textOf, tryParseJsonString } from './storedText'

// Decides which dimensions and items of a form are shown. A hidden item counts as empty for other rules, so the rules run again until
// nothing changes any more, but at most ten times in all.

/** Properties of an item that the display rules need. */
export interface LogicItemMeta {
  /** Kind of the item, in small letters with hyphens, such as "en-select". */
  rawType: string
  /** Several options may be chosen. */
  multiple: boolean
  /**
   * If this dimension is hidden, the item is hidden too, whatever its own rules say.
   */
  dimensionCode: string
}

/**
 * Dimensions and items have separate maps, so a dimension and an item may share a code without
 * affecting each other.
 */
export interface LogicVisibility {
  visibleDimensionMap: Record<string, boolean>
  visibleItemMap: Record<string, boolean>
}

interface ParsedLogicRule {
  targetType: number
  targetAction: string
  targetCode: string
  /**
   * The first group of the rule's list; further groups in that list aren't evaluated.
   */
  root?: FormLogicGroup
  /**
   * Codes of the items that the conditions ask about, including those in nested groups.
   * createFormLogic uses them to sort out rules that it can't evaluate.
   */
  relateCodes: string[]
}

type ItemMetaMap = Record<string, LogicItemMeta>

// --- Values

const isUpload = ({ rawType }: LogicItemMeta) => ['upload', 'image', 'file'].includes(rawType)
/**
 * A "checkbox" holds a list whatever `multiple` says; the select kinds do so only with `multiple`.
 */
const isChoice = ({ rawType, multiple }: LogicItemMeta) => rawType === 'checkbox' || (multiple && ['select', 'en-select'].includes(rawType))
export const isMultiValueLogicItem = (meta: LogicItemMeta) => isChoice(meta) || isUpload(meta) || meta.rawType === 'detail'

/** Returns the value that is sent for a hidden item, whatever the item holds. */
export const emptyLogicFieldValue = (meta: LogicItemMeta) => (isMultiValueLogicItem(meta) ? '[]' : '')

export const fileAddresses = ['url', 'path', 'fileUrl', 'filePath']
const codes = ['value', 'code', 'id']

/**
 * A list inside an entry becomes one text joined by commas: b and c give "b,c". Empty parts are
 * left out.
 */
function logicValueText(value: unknown): string {
  if (Array.isArray(value)) return value.map(logicValueText).filter(Boolean).join(',')
  return textOf(isRecord(value) ? firstSet(value, [...codes, ...fileAddresses]) : value)
}

/**
 * Looks for addresses before codes, the reverse of logicValueText, because a file is identified by
 * its address.
 */
const fileText = (file: unknown) => textOf((isRecord(file) ? firstSet(file, [...fileAddresses, ...codes]) : file) || '')

/**
 * A single value becomes a list of one, and a value with an empty text becomes an empty list.
 * Entries are trimmed and blank ones dropped, so the length of the result tells whether anything
 * is chosen.
 */
function normalizeLogicValueList(value: unknown, meta: LogicItemMeta): string[] {
  const parsed = tryParseJsonString(value)
  const entries = Array.isArray(parsed) ? parsed : textOf(parsed) === '' ? [] : [parsed]
  return entries.map((entry) => (isUpload(meta) ? fileText(entry) : logicValueText(entry)).trim()).filter(Boolean)
}

/**
 * Of a list only the first entry counts. A record becomes its JSON text, so even a record without
 * members isn't empty.
 */
function toLogicScalar(value: unknown): string {
  const parsed = tryParseJsonString(value)
  if (Array.isArray(parsed)) return logicValueText(parsed[0]).trim()
  return isRecord(parsed) ? JSON.stringify(parsed) : textOf(parsed).trim()
}

/** Returns the number in a text. NaN: the text isn't a plain number. Number() alone would also read "0x10" and an empty text. */
const toLogicNumber = (text: string) => (/^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(text) ? Number(text) : NaN)

const isBlank = (value: unknown) => typeof value === 'string' && !value.trim()

/**
 * A record without an address, such as one with just a name, isn't a file. Any other entry counts
 * unless it is falsy or a blank text.
 */
function holdsFile(file: unknown): boolean {
  if (isRecord(file)) return Boolean(firstSet(file, fileAddresses))
  return Boolean(file) && !isBlank(file)
}

/**
 * 0 and `false` are content. Null, undefined, NaN, blank texts and empty lists aren't.
 */
const holdsCell = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : value !== undefined && value !== null && !isBlank(value) && !Number.isNaN(value)

/**
 * What counts as empty depends on the kind: no option chosen, no text, no file with an address, or
 * no table row with content.
 */
function isLogicValueEmpty(value: unknown, meta: LogicItemMeta): boolean {
  if (isChoice(meta)) return !normalizeLogicValueList(value, meta).length
  if (!isMultiValueLogicItem(meta)) return toLogicScalar(value) === ''
  const parsed = tryParseJsonString(value)
  if (isUpload(meta)) return !(Array.isArray(parsed) ? parsed : [parsed]).some(holdsFile)
  // `_uuid` is skipped because a row that has nothing else holds no answer.
  return !listOf<Members>(parsed).some((row) => Object.keys(row ?? {}).some((cell) => cell !== '_uuid' && holdsCell(row[cell])))
}

// --- Rules

const comparisons: Record<string, (answer: number, value: number) => boolean> = {
  [logicOpGreater]: (answer, value) => answer > value,
  [logicOpLess]: (answer, value) => answer < value,
  [logicOpGreaterEqual]: (answer, value) => answer >= value,
  [logicOpLessEqual]: (answer, value) => answer <= value,
}

/**
 * Operators are compared in capitals and the joining words of groups in small letters, so
 * "greater_equal" and "Or" are understood as well.
 */
const operatorOf = ({ condition }: FormLogicExpression) => textOf(condition).trim().toUpperCase()
const joinOf = ({ condition }: FormLogicGroup) => textOf(condition).trim().toLowerCase()

/**
 * CONTAINS needs just one common entry, not all of them. Ordering operators such as GREATER don't
 * hold for lists.
 */
function listHolds(answers: string[], operator: string, values: string[]): boolean {
  const hasCommonValue = values.some((value) => answers.includes(value))
  if (operator === logicOpContains) return hasCommonValue
  if (operator === logicOpNotContains) return !hasCommonValue
  const [given, asked] = [new Set(answers), new Set(values)]
  // The order of the entries doesn't matter. The sizes of the sets are needed for duplicates: with
  // the answers a, a and the values a, b the lengths match and each answer is among the values,
  // but the sizes 1 and 2 differ.
  const isSame = answers.length === values.length && given.size === asked.size && answers.every((answer) => asked.has(answer))
  return operator === logicOpEqual ? isSame : operator === logicOpNotEqual && !isSame
}

/**
 * Here CONTAINS looks for a part of the text, and one matching value is enough. The other
 * operators use just the first value, or an empty text if there is none, so an empty answer equals
 * an empty list of values.
 */
function scalarHolds(answer: string, operator: string, values: string[]): boolean {
  if (operator === logicOpContains) return values.some((value) => answer.includes(value))
  if (operator === logicOpNotContains) return !values.some((value) => answer.includes(value))
  const [value = ''] = values
  const numbers = [toLogicNumber(answer), toLogicNumber(value)] as const
  const areNumbers = !numbers.some(Number.isNaN)
  const compare = comparisons[operator]
  // An ordering needs a number on both sides; otherwise it doesn't hold in either direction.
  if (compare) return areNumbers && compare(...numbers)
  // Two numbers are compared by value, so "1.0" equals "1". In other cases the texts must match
  // exactly, including the letter case.
  const isSame = areNumbers ? numbers[0] === numbers[1] : answer === value
  return operator === logicOpEqual ? isSame : operator === logicOpNotEqual && !isSame
}

export function evaluateLogicExpression(value: unknown, meta: LogicItemMeta, expression: FormLogicExpression): boolean {
  const operator = operatorOf(expression)
  // The two tests for emptiness come first because they need no values from the rule.
  if (operator === logicOpEmpty) return isLogicValueEmpty(value, meta)
  if (operator === logicOpNotEmpty) return !isLogicValueEmpty(value, meta)
  const values = listOf(expression.valueList)
    .map((entry) => textOf(entry).trim())
    .filter(Boolean)
  return isMultiValueLogicItem(meta)
    ? listHolds(normalizeLogicValueList(value, meta), operator, values)
    : scalarHolds(toLogicScalar(value), operator, values)
}

const testsOf = (group: FormLogicGroup) => listOf<FormLogicExpression>(group.logicExpression).filter((test) => test?.relateCode)

/**
 * `items` must contain each code that the group asks about, since the meta data is used unchecked.
 * The filter in createFormLogic sees to that.
 */
function evaluateLogicGroup(group: FormLogicGroup, values: Members, items: ItemMetaMap): boolean {
  if (!isRecord(group)) return false
  const results = [
    ...testsOf(group).map((test) => evaluateLogicExpression(values[test.relateCode!], items[test.relateCode!], test)),
    ...listOf<FormLogicGroup>(group.logicExpressionGroup).map((inner) => evaluateLogicGroup(inner, values, items)),
  ]
  // For the results false and true, "or" holds and "and" doesn't. Any other joining word works
  // like "and". A group without results never holds.
  return joinOf(group) === logicConditionOr ? results.includes(true) : results.length > 0 && !results.includes(false)
}

/**
 * Returns the group itself, followed by its nested groups at any depth.
 */
const groupsIn = (group?: FormLogicGroup): FormLogicGroup[] =>
  isRecord(group) ? [group, ...flatten(listOf<FormLogicGroup>(group.logicExpressionGroup).map(groupsIn))] : []

/**
 * A type other than the one for dimensions is read as an item, and an action other than hiding as
 * showing.
 */
function parseLogicRule({ targetType, targetAction, targetCode, logicExpressionGroupList }: FormLogicRule): ParsedLogicRule {
  const root = listOf<FormLogicGroup>(logicExpressionGroupList)[0]
  return {
    targetType: Number(targetType) === logicTargetDimension ? logicTargetDimension : logicTargetItem,
    targetAction: targetAction === logicActionHide ? logicActionHide : logicActionShow,
    targetCode: textOf(targetCode).trim(),
    root,
    relateCodes: flatten(groupsIn(root).map(testsOf)).map(({ relateCode }) => String(relateCode)),
  }
}

/** Logs rules with unknown codes. Such a rule may hide an item that must be filled in, and hidden items are emptied on the server. */
export function warnOfUnknownCodes(rules: FormLogicRule[]): void {
  for (const rule of rules) {
    // Looks at the first group and those nested in it, the same part that is evaluated. For a rule
    // that is null, the target type gives NaN, so the check ends before `targetAction` is read.
    const groups = groupsIn(listOf<FormLogicGroup>(rule?.logicExpressionGroupList)[0])
    const isKnown =
      [logicTargetDimension, logicTargetItem].includes(Number(rule?.targetType)) &&
      [logicActionShow, logicActionHide].includes(rule.targetAction!) &&
      groups.every(
        (group) =>
          ['', logicConditionAnd, logicConditionOr].includes(joinOf(group)) &&
          testsOf(group).every((test) => logicOperators.includes(operatorOf(test))),
      )
    // The rule is only reported here; it isn't removed from the list.
    if (!isKnown) console.warn('[supervision] display rule with unknown codes:', JSON.stringify(rule))
  }
}

const maps = ['visibleDimensionMap', 'visibleItemMap'] as const

export const isSameVisibility = (one: LogicVisibility, other: LogicVisibility) =>
  maps.every((map) => {
    // With equal numbers of codes and equal values for each code of one map, the other map can't
    // hold an extra code.
    const codes = Object.keys(one[map])
    return codes.length === Object.keys(other[map]).length && codes.every((code) => one[map][code] === other[map][code])
  })

interface LogicQuestion {
  logicList: unknown
  /**
   * If missing or empty, the dimensions are taken from the items. A dimension without items must
   * therefore be listed here for its rules to have an effect.
   */
  dimensionCodes?: string[]
  itemMetaMap: ItemMetaMap
  /** Values of all items, by code. */
  snapshot: Members
  /** Maximum number of passes. Rules that depend on each other may never settle. */
  maxIterations?: number
}

/** Prepares the rules of a form. Returns a function that tells which dimensions and items are shown for given values. */
export function createFormLogic({
  logicList,
  itemMetaMap,
  dimensionCodes,
  maxIterations = 10,
}: Omit<LogicQuestion, 'snapshot'>): (snapshot: Members) => LogicVisibility {
  const items = Object.keys(itemMetaMap)
  const dimensions = dimensionCodes?.length
    ? dimensionCodes
    : [...new Set(items.map((code) => itemMetaMap[code].dimensionCode).filter(Boolean))]
  // Drops rules without conditions and rules that ask about an unknown item. A rule for showing
  // that could never hold would otherwise hide its target for good. The filter also guarantees
  // that `root` exists in the rules that remain.
  const rules = listOf<FormLogicRule>(logicList)
    .filter(isRecord)
    .map(parseLogicRule)
    .filter(({ relateCodes }) => relateCodes.length > 0 && relateCodes.every((code) => itemMetaMap[code]))
  // Zero, a missing value or a text that isn't a number gives 10; a negative number gives 1.
  const passes = Math.max(1, Number(maxIterations) || 10)

  const targets = (type: number, codes: string[]) =>
    codes.map((code) => {
      // Rules are assigned to their targets once, so a pass doesn't have to search the whole list
      // again. A rule for a code that isn't in the form is assigned to no target.
      const its = rules.filter(({ targetType, targetCode }) => targetType === type && targetCode === code)
      const isHiding = ({ targetAction }: ParsedLogicRule) => targetAction === logicActionHide
      return { code, hiding: its.filter(isHiding), showing: its.filter((rule) => !isHiding(rule)) }
    })
  const ruled = { dimensions: targets(logicTargetDimension, dimensions), items: targets(logicTargetItem, items) }

  function pass(values: Members): LogicVisibility {
    const holds = ({ root }: ParsedLogicRule) => evaluateLogicGroup(root!, values, itemMetaMap)
    /**
     * Tells whether a target is shown. A rule that hides the target wins. If there are rules that show the target, one of them must
     * hold.
     */
    const isShown = ({ hiding, showing }: (typeof ruled.items)[number]) => !hiding.some(holds) && (!showing.length || showing.some(holds))
    const next: LogicVisibility = { visibleDimensionMap: {}, visibleItemMap: {} }
    // Dimensions go first, because the items read the finished map of this pass.
    for (const dimension of ruled.dimensions) next.visibleDimensionMap[dimension.code] = isShown(dimension)
    for (const item of ruled.items)
      next.visibleItemMap[item.code] = isLogicVisible(next.visibleDimensionMap, itemMetaMap[item.code].dimensionCode) && isShown(item)
    return next
  }

  return (snapshot) => {
    let current = pass(snapshot)
    // If the first pass hides nothing, the masked values would equal the snapshot and a second
    // pass would change nothing. In a later pass, the same test ends rules that would otherwise go
    // round in circles.
    for (let done = 1; done < passes && hidesAny(current); done++) {
      const masked: Members = {}
      // Masks the original snapshot in each round, not the previous mask. An item that is shown
      // again thus gets its own value back, and the caller's snapshot stays unchanged.
      for (const code of items) masked[code] = current.visibleItemMap[code] ? snapshot[code] : ''
      const next = pass(masked)
      if (isSameVisibility(current, next)) break
      current = next
    }
    return current
  }
}

const hidesAny = (visibility: LogicVisibility) => maps.some((map) => Object.values(visibility[map]).includes(false))

/**
 * Parses the rules on each call. For many snapshots of one form, keep the function from
 * createFormLogic instead.
 */
export const resolveLogicVisibility = ({ snapshot, ...form }: LogicQuestion) => createFormLogic(form)(snapshot)

/** Tells whether an item or dimension is shown. A code that is missing in the map is shown. */
export const isLogicVisible = (map: Record<string, boolean> | undefined, code: string) => map?.[code] !== false
