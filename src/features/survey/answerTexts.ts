import type { SurveyAnswerFile, SurveyOption, SurveyQuestion } from '@/common/api/wjSheet'
import { doorRules, type SheetRules } from './sheetRules'
import { inOrder, textOf } from './surveySheet'

/**
 * A choice in a question whose options are nested, such as "浙江 / 杭州": one option of each level, down to one without further options.
 */
export interface SurveyCascaderOption {
  label: string
  value: string[]
  codePath: string[]
}

/** Returns the options of a cascade in one list, each with the code of the option above. */
export const flattenOptionTree = (options: SurveyOption[], parentCode = ''): SurveyOption[] =>
  options.reduce<SurveyOption[]>((flat, option) => {
    const parent = option.parentCode && option.parentCode !== 'ROOT' ? option.parentCode : parentCode
    return [...flat, { ...option, parentCode: parent }, ...flattenOptionTree(option.childOptionList, option.code)]
  }, [])

/**
 * Returns the options as one tree, whether the server sent them nested, in one list, or both. An option that several parents share
 * belongs to the first of them.
 */
export function buildOptionTree({ optionList }: Pick<SurveyQuestion, 'optionList'>): SurveyOption[] {
  const nodes = new Map<string, SurveyOption>()
  for (const option of flattenOptionTree(optionList)) {
    const { parentCode } = nodes.get(option.code) ?? option
    nodes.set(option.code, { ...option, parentCode, childOptionList: [] })
  }
  const top: SurveyOption[] = []
  for (const node of nodes.values()) {
    const parent = nodes.get(node.parentCode)
    if (parent && parent !== node) parent.childOptionList.push(node)
    else top.push(node)
  }
  const sorted = (options: SurveyOption[]): SurveyOption[] =>
    inOrder(options).map((option) => ({ ...option, childOptionList: sorted(option.childOptionList) }))
  return sorted(top)
}

export function buildCascaderOptions(question: Pick<SurveyQuestion, 'optionList'>): SurveyCascaderOption[] {
  const leavesOf = (options: SurveyOption[], above: SurveyOption[]): SurveyCascaderOption[] =>
    options.reduce<SurveyCascaderOption[]>((leaves, option) => {
      const path = [...above, option]
      const leaf = {
        label: path.map(({ text }) => text).join(' / '),
        value: path.map(({ value }) => value),
        codePath: path.map(({ code }) => code),
      }
      return [...leaves, ...(option.childOptionList.length ? leavesOf(option.childOptionList, path) : [leaf])]
    }, [])
  return leavesOf(buildOptionTree(question), [])
}

const isFile = (answer: unknown): answer is Partial<SurveyAnswerFile> & { fileUrl?: string } =>
  typeof answer === 'object' && answer !== null

export function getOptionText({ optionList }: SurveyQuestion, answer: unknown): string {
  if (isFile(answer)) return answer.fileName || answer.name || answer.url || answer.fileUrl || ''
  const text = textOf(answer)
  return optionList.find(({ code, value }) => code === text || value === text)?.text ?? text
}

export function formatAnswerText(question: SurveyQuestion, answer: unknown, rules: SheetRules = doorRules): string {
  const { type } = question
  if (textOf(answer).trim() === '') return ''
  if (type === 7 && Array.isArray(answer)) {
    const values = answer.map(textOf)
    return buildCascaderOptions(question).find(({ value }) => String(value) === String(values))?.label ?? values.join(' / ')
  }
  if (Array.isArray(answer)) return answer.map((one) => getOptionText(question, one)).join('、')
  if ([4, 5, 6].includes(type) || (type === 15 && rules.answersPreviewChoice)) return getOptionText(question, answer)
  return type === 10 && rules.showsUnit ? `${textOf(answer)}${textOf(question.expand.unit)}` : textOf(answer)
}

export const formatQuestionTitle = ({ title }: Pick<SurveyQuestion, 'title'>, index: number) => ({
  number: String(index + 1).padStart(2, '0'),
  title: title || `题目${index + 1}`,
})
