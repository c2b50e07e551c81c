/*
 * Makes up the results that a questionnaire starts with. `demoResults` first plans who has which
 * result: by household if there is a list, otherwise as a plain number of forms. Then it adds a
 * code, a time and, for filled forms, answers that `valueOf` derives from the position of the
 * result. Fields in a plan override these defaults, so a plan can fix its own vote code. `results`
 * later sorts by the time as text, so hours are padded to two digits.
 */
import dayjs from 'dayjs'
import type { WjAnswerValue, WjFormItem } from '@/common/api/questionnaires'
import { demoFile } from '../../files'
import { date, day } from '../../time'
import { itemsOf } from './forms'
import { partakersOf, type Partaker } from './partakers'
import type { Questionnaire } from './projects'
import type { ResultPlan, StoredAnswer } from './results'

/** Returns the results so far. No result is random, so every start shows the same results. */
export function demoResults(questionnaire: Questionnaire): ResultPlan[] {
  const { projectKey, status, communityIds, effTime, expTime } = questionnaire
  // Unpublished questionnaires have no results. Their times may also be empty, as in WQ2004, so
  // this comes before the times are read as dates.
  if (status === 1) return []
  // A household can have no result, one or several. Without a list, each fourth form is on paper
  // (channel 4) and the others came in online (channel 1).
  const plans = communityIds.length
    ? partakersOf(questionnaire).flatMap((partaker, index) =>
        plansOf(partaker, index).map((plan): ResultPlan => ({ partakerId: partaker.id, ...plan })),
      )
    : Array.from({ length: resultsWithoutList(projectKey) }, (_, index) => filled(index % 4 === 3 ? 4 : 1))
  // Results spread over 11 days from the start. With `firstDay` = 12, result 0 is 12 days old and
  // result 10 is 2 days old.
  const firstDay = dayjs().diff(effTime, 'day')
  // Number of days ago of the latest allowed result. While the questionnaire runs, this is 1, so
  // no result lies in the future. After its end, the added day keeps results from falling after
  // the closing time.
  const lastDay = Math.max(1, dayjs().diff(expTime, 'day') + 1)
  return plans.map((plan, index) => ({
    voteCode: `${index % 4 === 3 ? 'WB' : 'WA'}${Number(projectKey.slice(2)) * 100 + index}`,
    createDate: day(-Math.max(lastDay, firstDay - (index % 11)), `${9 + (index % 11)}:${10 + ((index * 7) % 50)}`.padStart(5, '0')),
    answers: plan.status === 3 ? answersOf(questionnaire, index, plan.channel) : [],
    ...plan,
  }))
}

/** Returns the number of results to a questionnaire without a list of households: 0 for WQ2007, 9 to 48 for the others. */
const resultsWithoutList = (projectKey: string) => (projectKey === 'WQ2007' ? 0 : 9 + ((Number(projectKey.slice(2)) * 17) % 40))

const plan = (status: ResultPlan['status'], channel: number, given: Partial<ResultPlan> = {}): ResultPlan => ({ status, channel, ...given })
const filled = (channel: number, given: Partial<ResultPlan> = {}) => plan(3, channel, given)

/**
 * Pattern that repeats after nine households: three have filled in the form, one only has a code,
 * one has handed in a form not yet entered, and four have nothing.
 */
const usual: ResultPlan[][] = [[filled(1)], [], [filled(2)], [], [plan(2, 2)], [filled(3)], [], [plan(4, 2)], []]

/**
 * An empty list in `known` is truthy, so that household stays without results instead of falling
 * back to the pattern. The questionnaire number shifts the pattern: 2003 % 9 = 5, so the first
 * household of WQ2003 gets entry 5.
 */
const plansOf = ({ projectKey, household }: Partaker, index: number): ResultPlan[] =>
  (projectKey === 'WQ2001' && known[household.houseName]) || usual[(index + Number(projectKey.slice(2))) % usual.length]

/** Results of the households that are worth looking at in WQ2001, by house name. */
const known: Record<string, ResultPlan[]> = {
  '1幢1单元101室': [filled(1, { voteCode: 'WA316001' }), filled(2, { voteCode: 'WA316003' })],
  '1幢1单元102室': [],
  '1幢1单元201室': [filled(1, { voteCode: 'WA316020' })],
  '1幢1单元202室': [plan(4, 2, { voteCode: 'WA316021' })],
  '1幢1单元301室': [plan(2, 2, { voteCode: 'WB316030' })],
  '1幢1单元302室': [],
  '1幢2单元101室': [],
  // The owner has two more houses.
  '1幢2单元302室': [],
}

const remarks = [
  '夜间东门的路灯不亮，走路要打手电。',
  '电梯维保后仍有异响，希望公开维保记录。\n另外，监控能否覆盖单元门口？',
  '保洁很认真，谢谢。',
  '没有了',
]
const callers = ['许先生', '顾女士', '罗师傅', '陈阿姨']
const photos = ['demo-lift-door.svg', 'demo-community.svg', 'demo-lift-panel.svg'].map((name, index) => ({
  fileName: `现场照片${index + 1}.svg`,
  url: demoFile(name),
}))
const papers = [
  { fileName: '关于增设充电棚的联名意见（共 26 户）.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') },
  { fileName: '单元门闭门器异响.mp4', url: demoFile('demo-door.mp4') },
]

/** Returns the answers to a form. `taste` is a number that varies the answers. Forms that staff enter later have no signature. */
function answersOf(questionnaire: Questionnaire, taste: number, channel: number): StoredAnswer[] {
  // Adding three times the place makes the answers within one form differ. For result 2, the
  // second question gets 2 + 1 * 3 = 5, which picks option 5 % 4 = 1, the second of four.
  return itemsOf(questionnaire)
    .filter(({ type }) => type !== 9 && (type !== 21 || channel < 3))
    .map((item, place) => ({ formItemId: item.formItemId, formItemValue: valueOf(item, taste + place * 3) }))
}

function valueOf({ type, expand }: WjFormItem, taste: number): WjAnswerValue {
  const options = expand?.options ?? []
  // Without options this is null. The `??` matters, because 0 is a valid option value.
  const one = options[taste % Math.max(1, options.length)]?.value ?? null
  // Functions by item type, so that only the one for the requested type runs.
  const values: Record<number, () => WjAnswerValue> = {
    1: () => callers[taste % callers.length],
    2: () => (taste % 3 ? remarks[taste % remarks.length] : ''),
    4: () => one,
    // Option 0 takes free text, so the text is stored in place of the number.
    5: () => (one === 0 ? '整体可以，电梯除外' : one),
    // Leaves out option 0 and skips about every third option. With `taste` = 4 and options 1 to 4,
    // the result is 1, 3 and 4, plus the free text, as 4 is divisible by 4.
    6: () => [
      ...options.filter(({ value }, index) => value && (taste + index) % 3 < 2).map(({ value }) => value),
      ...(taste % 4 ? [] : ['儿童活动场地']),
    ],
    // Files are stored as JSON text, which `wordsOf` parses again. Items that restrict the type
    // get one to three photos, the others one paper or an empty list.
    8: () => JSON.stringify(expand?.accept ? photos.slice(0, 1 + (taste % 3)) : taste % 3 ? [papers[taste % 2]] : []),
    // From 2 to 3.4 in steps of 0.1, within the limits of the form's slider item.
    10: () => 2 + (taste % 15) / 10,
    11: () => '19:30:00',
    12: () => date(3 + (taste % 5)),
    15: () => one,
    16: () => 3 + (taste % 5) / 2,
    // The last part runs from 10 to 89, so the number keeps its 11 digits.
    18: () => `138000077${10 + (taste % 80)}`,
    21: () => demoFile('demo-signature.svg'),
  }
  // Headings (type 7) have no entry and are stored with null.
  return values[type]?.() ?? null
}
