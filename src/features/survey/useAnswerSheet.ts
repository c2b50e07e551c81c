import { computed, reactive, ref, shallowRef } from 'vue'
import { getAnswerSheet, type SurveyAnswers, type SurveyAnswerValue, type SurveyQuestion, type SurveyTicket } from '@/common/api/wjSheet'
import { canGoOn } from '@/common/utils/canGoOn'
import { useRecord } from '@/mixins/loading/useRecord'
import { toast } from '@/runtime'
import {
  type ChooseFiles,
  chooseAnswerFiles,
  filesOf,
  getUploadMaxCount,
  getUploadRemainCount,
  tooManyFiles,
  uploadAnswerFiles,
} from './answerFiles'
import { buildAnswerResults, canBeAnswered, computeAnswerProgress, type FileText, isQuestionAnswered } from './answerResults'
import { filterVisibleQuestions } from './displayLogic'
import { getNumberValidationError, normalizeNumberValue } from './numberAnswers'
import { doorRules, type SheetRules } from './sheetRules'
import { normalizeSurveyTicket } from './surveySheet'

const numberType = 26

interface SheetOptions {
  surveyCode: string
  rules?: SheetRules
  /** Returns the folder for uploaded answers, by the code of the survey. */
  folder: (surveyCode: string) => string
  chooseFiles?: ChooseFiles
}

/** Holds the answer sheet of a survey while the user fills it in. */
export function useAnswerSheet({ surveyCode, rules = doorRules, folder, chooseFiles = chooseAnswerFiles }: SheetOptions) {
  const sheet = shallowRef<SurveyTicket>(normalizeSurveyTicket(null))
  const { state, load } = useRecord(async () => (surveyCode ? getAnswerSheet(surveyCode) : {}), {
    take: (sent) => (sheet.value = normalizeSurveyTicket(sent ?? null)),
  })

  const answerMap = shallowRef<SurveyAnswers>({})
  const visibleQuestionList = computed(() =>
    filterVisibleQuestions(sheet.value.questionList, sheet.value.logicList, answerMap.value, rules),
  )
  const progressPercent = computed(() => computeAnswerProgress(visibleQuestionList.value, answerMap.value))

  const setAnswer = ({ code }: SurveyQuestion, answer: SurveyAnswerValue | undefined) =>
    void (answerMap.value = { ...answerMap.value, [code]: answer })

  const uploadingQuestionCodeList = ref<string[]>([])

  async function addFiles(question: SurveyQuestion): Promise<void> {
    const { code } = question
    const answer = () => answerMap.value[code]
    if (uploadingQuestionCodeList.value.includes(code)) return
    const files = await chooseFiles(getUploadRemainCount(question, answer()))
    if (!files.length) return
    uploadingQuestionCodeList.value.push(code)
    try {
      const added = await uploadAnswerFiles(files, folder(surveyCode || sheet.value.surveyCode || 'unknown'))
      const all = [...filesOf(answer()), ...added]
      if (all.length > getUploadMaxCount(question)) void toast(tooManyFiles)
      if (added.length) setAnswer(question, all.slice(0, getUploadMaxCount(question)))
    } finally {
      uploadingQuestionCodeList.value = uploadingQuestionCodeList.value.filter((other) => other !== code)
    }
  }

  /** Replaces a typed number by the form in which it is stored. */
  function settleNumber(question: SurveyQuestion): void {
    const answer = answerMap.value[question.code]
    const settled = normalizeNumberValue(answer, question, rules)
    if (settled !== (answer ?? '')) setAnswer(question, settled)
  }

  /** Tells whether the user has answered a question, or is adding a file. */
  const isBegun = () => progressPercent.value > 0 || uploadingQuestionCodeList.value.length > 0

  const faultIn = (question: SurveyQuestion) =>
    question.type === numberType ? getNumberValidationError(question, answerMap.value[question.code], rules) : ''

  /** Shows the first fault. Returns whether there is none. */
  const accept = (faults: string[]) => canGoOn(faults.find(Boolean))

  /**
   * Returns whether the user can go on to the next step: no file is uploading, and all numbers are allowed. Otherwise tells the user
   * why not.
   */
  function canLeave(): boolean {
    if (uploadingQuestionCodeList.value.length) return accept(['文件上传中，请稍后'])
    if (!accept(visibleQuestionList.value.map(faultIn))) return false
    visibleQuestionList.value.filter(({ type }) => type === numberType).forEach(settleNumber)
    return true
  }

  const missing = (question: SurveyQuestion, title: string) =>
    question.required && canBeAnswered(question) && !isQuestionAnswered(question, answerMap.value[question.code])
      ? `【${question.title || title}】为必填`
      : ''

  /** Checks all shown questions, for sheets on which required questions must be answered. */
  const validateQuestionList = () =>
    accept(
      visibleQuestionList.value.filter(canBeAnswered).map((question, index) => missing(question, `题目${index + 1}`) || faultIn(question)),
    )
  const validateSingleQuestion = (question: SurveyQuestion) => accept([missing(question, '当前题目') || faultIn(question)])

  /** Returns the answers to send. Questions that are hidden by now are left out. */
  const answerResults = (fileText?: FileText) => buildAnswerResults(visibleQuestionList.value, answerMap.value, fileText)

  return reactive({
    sheet,
    state,
    load,
    rules,
    answerMap,
    visibleQuestionList,
    progressPercent,
    uploadingQuestionCodeList,
    isBegun,
    setAnswer,
    addFiles,
    settleNumber,
    canLeave,
    validateQuestionList,
    validateSingleQuestion,
    answerResults,
  })
}

export type AnswerSheet = ReturnType<typeof useAnswerSheet>
