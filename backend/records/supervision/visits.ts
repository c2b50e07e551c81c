import dayjs from 'dayjs'
import type { FormItemData } from '@/common/api/supervision'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day, now } from '../../time'
import type { FormDimension } from './forms'
import { type SupervisedItem, supervisedItems } from './items'
import { dimensionsOf } from './places'
import { freshPlan, supervisionPlans } from './plans'

/** A stored answer. `status` 4: the defect was put right and has to be checked again. */
export type StoredAnswer = Omit<FormItemData, 'status'> & { status?: number }

/** The answers that an inspector has entered in one visit. */
export interface SupervisionVisit {
  batchCode: string
  itemCode: string
  cycleCode: string
  operName: string
  time: string
  /** Answers by the codes of the dimensions. */
  answers: Record<string, StoredAnswer[]>
}

const photo = (name: string) => JSON.stringify([{ size: 18400, title: '现场照片.svg', url: demoFile(name) }])
const row = (cells: Record<string, string>) =>
  Object.keys(cells).map((formItemCode) => ({ formItemCode, fieldValue: cells[formItemCode], status: 2 }))

/** Sample answers by the code of the item: for a visit without a defect, and for a visit with a defect. */
const samples: Record<string, [good: string, bad: string]> = {
  GK01: [day(-6).slice(0, 10), day(-6).slice(0, 10)],
  GK02: ['南立面 1 至 12 层', '17 层东侧窗角'],
  GK03: ['1', '2'],
  GK04: ['["1","2"]', '["1","2","4"]'],
  GK05: ['4.5', '3'],
  MC01: ['good', 'crack'],
  MC02: ['', '2.5'],
  MC03: ['面层平整，未见渗水痕迹。', '17 层东侧窗角斜向开裂，雨后内墙有水迹；敲击空鼓约 0.4 平方米。'],
  MC04: ['', photo('demo-wall-3.svg')],
  KG01: ['', JSON.stringify([row({ KG11: '17 层东侧窗角', KG12: '0.4', KG13: '1', KG14: photo('demo-wall-4.svg') })])],
  WG01: ['1', '3'],
  WG02: ['1', '1'],
  WG03: ['', photo('demo-lift-panel.svg')],
  YX01: ['1', '2'],
  YX02: ['', '启动时有异响，已报修。'],
  ZM01: ['0', '4'],
  ZM02: ['', '3幢东侧两盏不亮，中心花园两盏闪烁。'],
  ZX01: ['1', '1'],
  ZX02: ['', '["2"]'],
  ZX03: ['6', '3'],
  HJ01: ['clean', 'blocked'],
  HJ02: ['', photo('demo-wall-2.svg')],
  WX02: ['4.5', '3'],
  WX04: ['1', '2'],
  WX01: ['', JSON.stringify([row({ WX11: '3幢地下室照明', WX12: '2' })])],
  WX03: ['', '西侧楼道堆放自行车。'],
}
/** Codes of the items that get the status of the visit, such as a defect. All other items are in order. */
const faults = ['MC01', 'WG01', 'YX01', 'ZM01', 'ZX02', 'ZX03', 'HJ01']

/**
 * An asset with two visits on the same day. The second visit has an answer to every item of the form, and a defect in a dimension that
 * wasn't filled in at the first visit.
 */
const fullyVisited = 'WM02'

function fullVisits(): SupervisionVisit[] {
  const visit = { itemCode: fullyVisited, cycleCode: '' }
  const photos = JSON.stringify(
    [2, 3, 4].map((number) => ({ size: 18400, title: `现场照片${number}.svg`, url: demoFile(`demo-wall-${number}.svg`) })),
  )
  const papers = JSON.stringify([
    { size: 92000, title: '锦绣江南花园三期业主大会公告.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') },
    { size: 41000, title: '整改通知书（盖章版）.pdf', url: demoFile('整改通知书（盖章版）.pdf') },
  ])
  const hollows = JSON.stringify([
    row({ KG11: '女儿墙根部', KG12: '1.6', KG13: '1', KG14: photo('demo-wall-4.svg') }),
    row({ KG11: '东侧雨落管口', KG12: '0.3', KG13: '2' }),
    row({ KG11: '检修口北侧', KG12: '0.8', KG13: '3' }),
  ])
  const answers = (values: Record<string, string | [string, number]>): StoredAnswer[] =>
    Object.keys(values).map((formItemCode) => {
      const [fieldValue, status] = [values[formItemCode], 2].flat() as [string, number]
      return { formItemCode, fieldValue, status }
    })
  const overview = { GK01: day(-1).slice(0, 10), GK03: '1', GK04: '["1","2"]' }
  return [
    {
      ...visit,
      batchCode: 'PCWM02A',
      operName: '沈嘉宁',
      time: day(-1, '09:10'),
      answers: {
        GK: answers({ ...overview, GK05: '4.5' }),
        MC: answers({ MC01: 'good', MC02: '', MC03: '雨前检查，面层平整。' }),
        ZG: answers({ ZG01: '', ZG02: '', ZG03: '[]' }),
        TZ: answers({ TZ01: '[]', TZ02: '' }),
      },
    },
    {
      ...visit,
      batchCode: 'PCWM02B',
      operName: '欧阳静怡',
      time: day(-1, '16:42'),
      answers: {
        GK: answers({ ...overview, GK02: '女儿墙根部和雨落管口', GK05: ['2', 4] }),
        MC: answers({
          MC01: ['leak', 3],
          MC02: '2.5',
          MC03: '雨后复看：女儿墙根部渗水。\n泛水局部起鼓，面积约 1.6 平方米。',
          MC04: photos,
        }),
        KG: answers({ KG01: [hollows, 3] }),
        ZG: answers({ ZG01: '杭州广厦建筑修缮工程有限公司第三分公司', ZG02: `${day(9).slice(0, 10)} 18:00`, ZG03: papers }),
        TZ: answers({ TZ01: '["1","3"]', TZ02: '17:30' }),
      },
    },
  ]
}

function answersOf(dimension: FormDimension, status: number): StoredAnswer[] {
  return dimension.items.flatMap(({ code }) => {
    const fieldValue = samples[code]?.[status === 2 ? 0 : 1]
    return fieldValue ? [{ formItemCode: code, fieldValue, status: faults.includes(code) ? status : 2 }] : []
  })
}

const inspectors = ['沈嘉宁', '周启航', '欧阳静怡']

/** Returns the days from today to the end of a past plan, as a negative number; 0 for other plans. */
function planEnd(cycleCode: string): number {
  const plan = supervisionPlans.find(({ code }) => code === cycleCode)
  return Math.min(0, plan ? dayjs(plan.endTime).diff(dayjs(), 'day') : 0)
}

/**
 * Returns the visits to an asset or point. Every fourth hasn't been visited; the others are in order, have defects, or wait for
 * another check.
 */
function visitsOf(item: SupervisedItem, index: number): SupervisionVisit[] {
  const states = [[], [2], [2, 3], [3, 4]][index % 4]
  if (item.code === fullyVisited) return fullVisits()
  return states.map((status, place) => {
    const filled = dimensionsOf(item).filter(({ code }) => !['ZG', 'TZ'].includes(code))
    return {
      batchCode: `PC${item.code}${place + 1}`,
      itemCode: item.code,
      cycleCode: item.cycleCode,
      operName: inspectors[(index + place) % inspectors.length],
      time: day(planEnd(item.cycleCode) - 30 / (place + 1) + (index % 3), '10:20'),
      answers: Object.fromEntries(filled.map((dimension) => [dimension.code, answersOf(dimension, status)])),
    }
  })
}

export const supervisionVisits = collection<SupervisionVisit>(() =>
  supervisedItems.filter(({ formCode, cycleCode }) => formCode && cycleCode !== freshPlan).flatMap(visitsOf),
)

let lastBatch = 0

export function beginVisit({ code, cycleCode }: SupervisedItem, operName: string): SupervisionVisit {
  const visit = { batchCode: `PC${Date.now()}${++lastBatch}`, itemCode: code, cycleCode, operName, time: now(), answers: {} }
  supervisionVisits.push(visit)
  return visit
}

/** Returns the last answers of a dimension, or undefined if the dimension was never filled in. */
export const latestAnswers = (item: SupervisedItem, dimensionCode: string): StoredAnswer[] | undefined =>
  supervisionVisits
    .filter((visit) => visit.itemCode === item.code && visit.cycleCode === item.cycleCode && visit.answers[dimensionCode])
    .sort((one, other) => one.time.localeCompare(other.time))
    .pop()?.answers[dimensionCode]

/** Returns true if a dimension has only empty answers and no defect. The app sends a dimension like this if the form hides it. */
export const isEmptied = (answers: StoredAnswer[]) =>
  answers.length > 0 && answers.every(({ fieldValue, status }) => ['', '[]'].includes(fieldValue) && status !== 3)

/** Returns the status of a dimension: 2 in order, 3 to be put right, 4 to be checked again; undefined: not checked. */
export function dimensionStatus(item: SupervisedItem, dimensionCode: string): number | undefined {
  const answers = latestAnswers(item, dimensionCode)
  return (answers && [3, 4].find((status) => answers.some((answer) => answer.status === status))) || (answers && 2)
}

/**
 * Returns the status of each item in the form of an asset or point; undefined: not checked. Items that were left open in a filled-in
 * dimension don't count, nor do the items of an emptied dimension.
 */
const itemStates = (item: SupervisedItem) =>
  dimensionsOf(item).flatMap(({ code, items }): (number | undefined)[] => {
    const answers = latestAnswers(item, code)
    if (!answers) return items.map(() => undefined)
    return isEmptied(answers) ? [] : answers.map(({ status = 2 }) => status)
  })

const stateNames = { 1: '未检查', 2: '正常', 3: '需整改', 4: '待复查' }

/** Returns the status of an asset or point as a whole: the worst status of its items. */
export function stateOf(item: SupervisedItem): number {
  const states = itemStates(item)
  return [3, 4, 2].find((state) => states.includes(state)) ?? 1
}

/** Returns how many items of the form have each status. */
export const countedItems = (item: SupervisedItem) => countStates(itemStates(item).map((state = 1) => state))

export const countStates = (states: number[]) =>
  Object.entries(stateNames).map(([value, name]) => ({
    statusValue: Number(value),
    statusName: name,
    count: states.filter((state) => state === Number(value)).length,
  }))
