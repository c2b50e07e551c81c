import type { EvalLayerResult, EvalResultRecord, ResultFile } from '@/common/api/evalResults'
import { collection, remove } from '../../collection'
import { fail } from '../../service'
import { day, now } from '../../time'
import type { User } from '../account/users'
import { type CheckItem, checkItemByCode, leavesOf } from './checkItems'
import { currentCycleCode } from './cycles'
import { degreeLevels } from './degreeLevels'
import { assessedResults, foundAtLifts, foundInAreas, foundPointByPoint } from './demoResults'
import { chosenIssues } from './issues'
import { placeByCode } from './places'
import { projectByCode } from './projects'
import { resultsAtHouses } from './resultsAtHouses'
import { resultsOnTheSpot } from './resultsOnTheSpot'

/** The result of a check item at a place. Lists, counters, scores and generated summaries are computed from these results. */
export interface InspectionResult {
  code: string
  assignCode: string
  assignDataCode: string
  /** Code of the place. A result without a place has the item's own code here. */
  pointCode: string
  /** Empty if the project has no cycles. */
  cycleCode: string
  buttonValue: number
  scoreValue: number
  content: string
  suffix: string
  images: ResultFile[]
  /** Only for results that were recorded elsewhere. */
  videos?: ResultFile[]
  voices?: ResultFile[]
  files: ResultFile[]
  issueIds: string[]
  degreeCode: number | string
  degreeCount: number | ''
  doneTime: string
  doneUserName: string
}

export const inspectionResults = collection<InspectionResult>(() => [
  ...resultsAtHouses().map((given, index) => result(`CY03${String(index).padStart(2, '0')}`, given)),
  result('CY0001', {
    assignDataCode: 'DT0101',
    pointCode: 'DT0102',
    buttonValue: 1,
    content: '机房通风良好，照明正常。',
    doneTime: day(-1, '10:20'),
  }),
  ...foundAtLifts().map((given, index) => result(`CY05${String(index).padStart(2, '0')}`, given)),
  ...foundPointByPoint().map((given, index) => result(`CY01${index}`, given)),
  ...foundInAreas().map((given, index) => result(`CY02${index}`, given)),
  ...assessedResults().map((given, index) => result(`CY1${String(index).padStart(4, '0')}`, given)),
  ...resultsOnTheSpot().map((given, index) => result(`CY04${index}`, given)),
])

function result(code: string, given: Partial<InspectionResult>): InspectionResult {
  return {
    code,
    assignCode: 'XC3001',
    assignDataCode: '',
    pointCode: '',
    cycleCode: '',
    buttonValue: 0,
    scoreValue: 0,
    content: '',
    suffix: '',
    images: [],
    files: [],
    issueIds: [],
    degreeCode: '',
    degreeCount: '',
    doneTime: now(),
    doneUserName: '沈嘉宁',
    ...given,
  }
}

let lastCode = 1000

/** Returns the results of a check item at a place, the last added first. Without `pointCode`: at all places. */
export const resultsOf = (assignCode: unknown, assignDataCode: unknown, pointCode?: unknown) =>
  inspectionResults
    .filter(
      (known) =>
        known.assignCode === assignCode && known.assignDataCode === assignDataCode && (!pointCode || known.pointCode === pointCode),
    )
    .reverse()

const communityOf = ({ assignCode, pointCode }: InspectionResult) =>
  placeByCode(pointCode)?.communityId ?? projectByCode(assignCode).communityId

/** Returns the results of an item in one cycle and community, the last added first. */
export const resultsIn = ({ assignCode, code }: CheckItem, cycleCode: unknown, communityId: unknown) =>
  resultsOf(assignCode, code).filter((known) => known.cycleCode === cycleCode && communityOf(known) === Number(communityId))

/**
 * Returns the results of a check item in a community; in a project with cycles, only those of the present cycle. In projects with
 * several areas, results at lifts are left out, because the app shows these results with the lift's check items.
 */
export const listedResults = (assignCode: unknown, assignDataCode: unknown, communityId: unknown, pointCode?: unknown) =>
  resultsOf(assignCode, assignDataCode, pointCode).filter((known) => {
    const isInArea = projectByCode(assignCode).evalType === 12 && placeByCode(known.pointCode)?.kind === 'lift'
    return !isInArea && known.cycleCode === currentCycleCode(known.assignCode) && communityOf(known) === Number(communityId)
  })

/**
 * Returns the reached and the highest possible score of these items with all items below them. `currentScore` is undefined without a
 * result.
 */
export function scoresIn(items: CheckItem[], cycleCode: unknown, communityId: unknown) {
  const leaves = items.flatMap(leavesOf)
  const got = leaves.flatMap((leaf) => resultsIn(leaf, cycleCode, communityId).slice(0, 1)).map(({ scoreValue }) => scoreValue)
  const totalScore = leaves.reduce((sum, { score = 0 }) => sum + score, 0)
  const currentScore = got.length ? got.reduce((sum, score) => sum + score, 0) : undefined
  return { currentScore, totalScore, percent100: totalScore ? Math.round(((currentScore ?? 0) / totalScore) * 100) : 0 }
}

/** Adds a result, or changes the stored result that `resultToChange` finds. Returns the result's code. */
export function enterResult(body: EvalLayerResult, user: User): string {
  const { assignCode, assignDataCode } = body
  projectByCode(assignCode)
  checkItemByCode(assignCode, assignDataCode)
  const pointCode = body.pointCode || assignDataCode
  const entered: Partial<InspectionResult> = {
    assignCode,
    assignDataCode,
    pointCode,
    content: body.content,
    suffix: body.suffix ?? '',
    buttonValue: body.buttonValue ?? 0,
    scoreValue: body.scoreValue,
    issueIds: body.issueLst ?? [],
    images: (body.images ?? []).map(({ url }) => ({ url })),
    doneTime: now(),
    doneUserName: user.name,
  }
  // Forms that know no files or degrees leave the stored files and degrees unchanged.
  if (body.files) entered.files = body.files
  if (body.degreeCode) {
    entered.degreeCode = body.degreeCode
    entered.degreeCount = body.degreeCount ?? ''
  }
  const earlier = resultToChange(body, pointCode)
  if (earlier) return Object.assign(earlier, entered).code
  const added = result(`CY${++lastCode}`, { ...entered, cycleCode: currentCycleCode(assignCode) })
  inspectionResults.push(added)
  return added.code
}

function resultToChange(
  { assignCode, assignDataCode, handleCode, isMultiData, waitHandleCodes, pointCode: given }: EvalLayerResult,
  pointCode: string,
) {
  if (handleCode) return inspectionResults.find(({ code }) => code === handleCode) ?? fail('查验结果不存在')
  // At a lift, and for findings with a place, the form has shown the stored result: saving changes this result.
  const hasOne = placeByCode(pointCode)?.kind === 'lift' || (waitHandleCodes && given)
  return handleCode === undefined || (hasOne && !isMultiData) ? resultsOf(assignCode, assignDataCode, pointCode)[0] : undefined
}

/** Deletes a result, which is found by its code, or by place and item. */
export function deleteResult({ assignCode, code, pointCode, assignDataCode }: Partial<Record<string, string>>): void {
  const unwanted = code ? inspectionResults.find((known) => known.code === code) : resultsOf(assignCode, assignDataCode, pointCode)[0]
  if (!unwanted) fail('查验结果不存在')
  remove(inspectionResults, (known) => known === unwanted)
}

const unlessEmpty = <Entry>(entries: Entry[]) => (entries.length ? entries : undefined)

/** Returns a result as lists show it. */
export function recordOf(known: InspectionResult): EvalResultRecord {
  const { code, assignCode, assignDataCode, pointCode, buttonValue, scoreValue, content, suffix, images, files, issueIds } = known
  const { communityName, buttons } = projectByCode(assignCode)
  const item = checkItemByCode(assignCode, assignDataCode)
  const place = placeByCode(pointCode)
  const degree = degreeLevels.find(({ value }) => value === known.degreeCode)
  return {
    code,
    assignDataCode,
    assignDataName: item.name,
    pointCode,
    pointName: place?.name ?? '',
    pointFullName: place?.fullName ?? '',
    communityName,
    buttonValue,
    button: buttons.find(({ value }) => value === buttonValue),
    scoreValue,
    scoreLimit: item.score,
    content,
    fullContent: [suffix, content].filter(Boolean).join('：'),
    suffix,
    imageLst: unlessEmpty(images),
    fileLst: unlessEmpty(files),
    issues: unlessEmpty(chosenIssues(assignCode, assignDataCode, issueIds)),
    selectedIssueIds: unlessEmpty(issueIds),
    degreeCode: known.degreeCode,
    degreeText: degree?.label,
    degreeUnitText: degree?.unit,
    degreeCount: known.degreeCount,
    doneTime: known.doneTime,
    doneUserName: known.doneUserName,
  }
}
