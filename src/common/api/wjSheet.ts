// The answer sheet of a survey: its questions, the rules that show and hide them, and the answers given to them.
import { requestClient } from '@/common/utils/request'

export const wjAnswerTicketGetPath = '/wj/answer/ticket/get'

type Code = string | number | null

// --- As the server sends it: codes and types come as numbers or texts, and any field may be missing

export interface SentSheet {
  title?: string | null
  /** HTML. */
  description?: string | null
  surveyCode?: string | null
  /** In the order of the sheet. */
  questionList?: SentQuestion[] | null
  logicList?: SentLogicRule[] | null
}

export interface SentQuestion {
  code?: Code
  type?: Code
  title?: string | null
  description?: string | null
  placeholder?: string | null
  required?: boolean | Code
  /** Some replies contain the settings as JSON text. */
  expand?: QuestionSettings | string | null
  optionList?: SentOption[] | null
  validationRuleList?: unknown[] | null

  // The detail of a survey may have these fields instead of the ones above:
  id?: Code
  questionType?: Code
  questionTitle?: string | null
  name?: string | null
  requiredFlag?: boolean | Code
  mustAnswer?: boolean | Code
  options?: SentOption[] | null
}

export interface SentOption {
  code?: Code
  value?: Code
  text?: string | null
  label?: string | null
  parentCode?: Code
  sortOrder?: Code
  childOptionList?: SentOption[] | null

  // The detail of a survey may have the text of an option in these fields:
  optionName?: string | null
  name?: string | null
}

export interface SentLogicRule {
  questionCode?: Code
  /** Some replies use this name for `questionCode`. */
  targetCode?: Code
  targetAction?: string | null
  expressionList?: SentLogicGroup[] | null
}

export interface SentLogicGroup {
  condition?: string | null
  logicExpressionList?: SentLogicExpression[] | null
  logicExpressionGroupList?: SentLogicGroup[] | null
}

export interface SentLogicExpression {
  relateCode?: Code
  condition?: string | null
  valueList?: Code[] | null
}

/** Settings of a question. Each setting applies only to the types of questions that stand in brackets. */
export interface QuestionSettings {
  /** Lowest and highest value of a number (type 26) or a slider (type 10). */
  min?: Code
  max?: Code
  /** Decimal places of a number (type 26). */
  precision?: Code
  /** Unit behind the value of a slider (type 10). */
  unit?: string
  /** Number of stars (type 16). */
  count?: Code
  allowHalf?: boolean
  /** The user chooses a date with its time (type 25). */
  showTime?: boolean
  /** The user may upload several files (type 8). */
  multiple?: boolean
  /** Highest number of files (type 8). The first of these four fields that has a value counts. */
  fileCountLimit?: Code
  maxCount?: Code
  countLimit?: Code
  limit?: Code
  /** Attachments (type 20) or videos (type 24) that the question shows. */
  fileList?: { fileName?: string; name?: string; fileUrl?: string; url?: string }[]
  /** Pictures that the question shows (type 22). */
  urlList?: string[]
}

// --- The sheet as pages work with it

export interface SurveyTicket {
  title: string
  /** HTML. */
  description: string
  surveyCode: string
  questionList: SurveyQuestion[]
  logicList: QuestionLogicRule[]
}

export interface SurveyQuestion {
  code: string
  /** 1 line, 2 text, 3 paragraph, 4 select, 5 single choice, 6 several choices, 7 cascade, 8 files, 10 slider, 15 single choice of the
   *  preview, 16 stars, 20 attachments, 22 pictures, 24 videos, 25 date, 26 number; NaN: unknown. */
  type: number
  title: string
  description: string
  placeholder: string
  required: boolean
  expand: QuestionSettings
  /** In the order shown. */
  optionList: SurveyOption[]
  validationRuleList: unknown[]
}

export interface SurveyOption {
  code: string
  /** Value that answers store for this option. */
  value: string
  text: string
  /** Code of the option above this one in a cascade; "ROOT" or empty at the top. */
  parentCode: string
  sortOrder: number
  childOptionList: SurveyOption[]
}

/** Shows or hides a question if every group in `expressionList` is met. */
export interface QuestionLogicRule {
  questionCode: string
  /** "SHOW" or "HIDE". */
  targetAction: string
  expressionList: QuestionLogicGroup[]
}

export interface QuestionLogicGroup {
  /** "or": one condition or inner group is enough. Otherwise all must be met. */
  condition: string
  logicExpressionList: QuestionLogicExpression[]
  logicExpressionGroupList: QuestionLogicGroup[]
}

export interface QuestionLogicExpression {
  /** The question whose answer is tested. */
  relateCode: string
  /** "EQUAL", "NOT_EMPTY", "GREATER" … */
  condition: string
  valueList: string[]
}

// --- Answers

export interface SurveyAnswerFile {
  fileName: string
  name: string
  url: string
  size?: number
  type?: string
  thumb?: string
}

export type SurveyAnswerValue = string | number | string[] | SurveyAnswerFile[]

/** The answers on a sheet while it is filled, by the codes of their questions. */
export type SurveyAnswers = Record<string, SurveyAnswerValue | undefined>

/** The answer to one question, as the app sends it. An unanswered question has no values. */
export interface SurveyAnswerResult {
  questionCode: string
  /** Each uploaded file is one value, as JSON text. */
  values: string[]
}

export const getAnswerSheet = (surveyCode: string) => requestClient.post<SentSheet | null>(wjAnswerTicketGetPath, { surveyCode })
