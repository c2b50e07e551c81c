import type { SentOption, SentQuestion, SentSheet, SurveyAnswerResult } from '@/common/api/wjSheet'
import { demoFile } from '../../files'
import { date } from '../../time'

const remarks = [
  '夜间东门的路灯不亮，走路要打手电。',
  '电梯维保后仍有异响，希望公开维保记录。',
  '保洁很认真，谢谢。',
  '快递车经常堵在单元门口，能不能划一块临时停靠区？',
  '没有了',
]
const photos = [
  { fileName: '单元门口非机动车停放.svg', url: demoFile('demo-lift-door.svg') },
  { fileName: '关于增设充电棚的联名意见（共 26 户）.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') },
]

/** A sheet filled in by somebody of this taste, a number. */
export const demoResults = ({ questionList }: SentSheet, taste: number): SurveyAnswerResult[] =>
  (questionList ?? []).map((question, place) => ({ questionCode: String(question.code), values: valuesOf(question, taste + place * 3) }))

function valuesOf({ type, optionList, expand }: SentQuestion, taste: number): string[] {
  const options = optionList ?? []
  const one = options[taste % 7 < 4 ? 0 : taste % Math.max(1, options.length)]
  const answers: Record<number, () => string[]> = {
    1: () => ['顾女士'],
    2: () => (taste % 3 ? [remarks[taste % remarks.length]!] : []),
    4: () => [String(one!.value)],
    5: () => [String(one!.value)],
    6: () => options.filter((_, index) => (taste + index) % 3 < 2).map(({ value }) => String(value)),
    7: () => pathBelow(options, 'ROOT'),
    8: () => (taste % 2 ? photos.map((photo) => JSON.stringify(photo)) : []),
    10: () => [String(typeof expand === 'object' && expand?.max === '4' ? 2.4 : 6 + (taste % 5))],
    16: () => [String(3 + (taste % 3))],
    25: () => [typeof expand === 'object' && expand?.showTime ? `${date(3)} 19:00` : '2019-06-18'],
    26: () => [String(1 + (taste % 5))],
  }
  return answers[Number(type)]?.() ?? []
}

/** The way along the first options, whether they are nested or stand in one list. */
function pathBelow(options: SentOption[], parent: SentOption['code']): string[] {
  const [first] = options.filter(({ parentCode }) => (parentCode ?? 'ROOT') === parent)
  if (!first) return []
  const below = first.childOptionList ? pathBelow(first.childOptionList, 'ROOT') : pathBelow(options, first.code)
  return [String(first.value), ...below]
}
