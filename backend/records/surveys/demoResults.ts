/*
 * Makes up the results of a survey sheet without any randomness. Each question first gets values
 * that depend on its type and on a number made from `taste` and its place. Only then are the
 * display rules applied, because they need the values of other questions to decide which questions
 * stay.
 */
import type { QuestionSettings, SurveyAnswerResult, SurveyQuestion, SurveyTicket } from '@/common/api/wjSheet'
import { buildCascaderOptions } from '@/features/survey/answerTexts'
import { filterVisibleQuestions } from '@/features/survey/displayLogic'
import { demoFile } from '../../files'
import { date } from '../../time'

const remarks = [
  '夜间东门的路灯不亮，走路要打手电。',
  '电梯维保后仍有异响，希望公开维保记录。',
  '保洁很认真，谢谢。',
  '快递车经常堵在单元门口，能不能划一块临时停靠区？',
  '没有了',
]
const callers = ['许先生', '顾女士', '罗师傅', '陈阿姨', '周老师']
const photos = [
  { fileName: '单元门口非机动车停放.svg', url: demoFile('demo-lift-door.svg') },
  { fileName: '关于增设充电棚的联名意见（共 26 户）.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') },
]

/** Returns the answers to a sheet. `taste` is a number that varies the answers. Questions that these answers hide are left out. */
export function demoResults({ questionList, logicList }: SurveyTicket, taste: number): SurveyAnswerResult[] {
  // Each place moves the number on by 3, so that questions of the same type differ: with `taste`
  // 2, the first three questions get 2, 5 and 8.
  const values = Object.fromEntries(questionList.map((question, place) => [question.code, valuesOf(question, taste + place * 3)]))
  return filterVisibleQuestions(questionList, logicList, values).map(({ code }) => ({ questionCode: code, values: values[code] }))
}

function valuesOf(question: SurveyQuestion, taste: number): string[] {
  const { type, optionList: options, expand } = question
  // Four of seven numbers take the first option, which makes it the most frequent. The others go
  // by the remainder: of 4 options, 5 takes place 1 and 6 takes place 2. Without options, the
  // divisor is 1 instead of 0 and `one` is undefined.
  const one = options[taste % 7 < 4 ? 0 : taste % Math.max(1, options.length)]
  // The entries are functions so that only the one for the question's own type runs. As plain
  // values, `one!.value` would throw for each question without options.
  const answers: Record<number, () => string[]> = {
    1: () => [callers[taste % callers.length]],
    2: () => (taste % 3 ? [remarks[taste % remarks.length]] : []),
    4: () => [one!.value],
    5: () => [one!.value],
    // Leaves out every third option: of 4 options, number 0 takes places 0, 1 and 3.
    6: () => options.filter((_, index) => (taste + index) % 3 < 2).map(({ value }) => value),
    7: () => buildCascaderOptions(question)[taste % 3].value,
    8: () => (taste % 2 ? photos.map((photo) => JSON.stringify(photo)) : []),
    // The share runs from 0.3 to 0.9. On a slider from 1.5 to 4, number 2 gives a share of 0.5, so
    // 2.75, which is written as 2.8.
    10: () => [valueAt(expand, 0.3 + (taste % 7) / 10)],
    16: () => [String(3 + (taste % 3))],
    25: () => [expand.showTime ? `${date(3)} 19:00` : '2019-06-18'],
    26: () => [String(1 + (taste % 5))],
  }
  // A type without an entry gets an empty list, and its question still appears in the results if
  // it is visible.
  return answers[type]?.() ?? []
}

/** Returns the value of a slider that was moved this far. */
const valueAt = ({ min, max }: QuestionSettings, share: number) =>
  (Number(min) + (Number(max) - Number(min)) * share).toFixed(1).replace('.0', '')
