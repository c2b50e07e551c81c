import { randomInt } from 'node:crypto'
import type { WjItemAnswer } from '@/common/api/questionnaires'
import { collection, nextId } from '../../collection'
import { fail } from '../../service'
import { now } from '../../time'
import { typedCode } from '../electors/votes'
import { demoResults } from './demoResults'
import type { Partaker } from './partakers'
import { questionnaires } from './projects'

/** A vote code that was given out, with the answers once they are known. */
export interface Result {
  id: number
  projectKey: string
  /** Null if the result belongs to no household, for instance because there is no list of households. */
  partakerId: number | null
  voteCode: string
  /** 2 handed out, 3 filled in, 4 handed in and not yet entered. */
  status: 2 | 3 | 4
  /** Index of the channel in `resultChannels`. */
  channel: number
  createDate: string
  answers: StoredAnswer[]
}

/** An answer as it was sent. Its text is computed when a call asks for it. */
export type StoredAnswer = Pick<WjItemAnswer, 'formItemId' | 'formItemValue'>

export type ResultPlan = Pick<Result, 'status' | 'channel'> & Partial<Result>

export const resultChannels = ['', '线上填写', '上门填写', '后台录入', '纸质问卷']

/** Results of all questionnaires. New records come last. */
export const results = collection<Result>(() =>
  questionnaires
    .flatMap((questionnaire) => demoResults(questionnaire).map((result) => newResult(questionnaire.projectKey, result)))
    .sort((one, other) => one.createDate.localeCompare(other.createDate))
    .map((result, index) => ({ ...result, id: 80_001 + index })),
)

const newResult = (projectKey: string, given: ResultPlan): Result => ({
  id: 0,
  projectKey,
  partakerId: null,
  voteCode: '',
  createDate: now(),
  answers: [],
  ...given,
})

export const resultById = (id: unknown) => results.find((result) => result.id === Number(id)) ?? fail('填写记录不存在')
export const resultsTo = ({ projectKey }: { projectKey: string }) => results.filter((result) => result.projectKey === projectKey)
export const resultsOf = ({ id }: Partaker) => results.filter(({ partakerId }) => partakerId === id)
export const filledIn = (own: Result[]) => own.filter(({ status }) => status === 3)

/** Returns the status that the office sees: 1 not filled in, 2 filled in, 3 has a code, 4 handed in and not yet entered. */
export function fillStatusOf(own: Result[]): 1 | 2 | 3 | 4 {
  const has = (status: Result['status']) => own.some((result) => result.status === status)
  if (has(3)) return 2
  if (has(4)) return 4
  return has(2) ? 3 : 1
}

/** Returns the status that canvassers see: 1 nothing, 2 filled in online, 3 has a code, 4 filled in offline or handed in. */
export function doorStatusOf(own: Result[]): 1 | 2 | 3 | 4 {
  const filled = filledIn(own)
  if (filled.length && filled.every(({ channel }) => channel === 1)) return 2
  return own.some(({ status }) => status > 2) ? 4 : own.length ? 3 : 1
}

export const fillTexts = ['', '未填写', '已填写', '已领取未填写', '已投待唱票']
/** Texts of the status that canvassers see. They only tell whether there are answers. */
export const doorTexts = ['', '未填写', '已填写', '未填写', '已填写']

/**
 * Records that a code was handed out, that a form was handed in, or the answers of the form. Changes the record with the code, or adds
 * a new record. Within a questionnaire, each code serves once, and only one household.
 */
export function takeResult(projectKey: string, { voteCode, ...given }: ResultPlan): Result {
  const typed = typedCode(voteCode) || fail('投票码不能为空')
  const known = results.find((result) => result.projectKey === projectKey && result.voteCode === typed)
  if (!known) {
    const result = { ...newResult(projectKey, { ...given, voteCode: typed }), id: nextId(results, 'id') }
    results.push(result)
    return result
  }
  if (known.partakerId !== (given.partakerId ?? null)) fail(`投票码${typed}已被其他参与者使用`)
  if (known.status === 3) fail(`投票码${typed}已使用，请更换投票码`)
  return Object.assign(known, given, { createDate: now() })
}

/** Returns a vote code that isn't in use. */
export function freeVoteCode(): string {
  const code = `WA${randomInt(100_000, 1_000_000)}`
  return results.some(({ voteCode }) => voteCode === code) ? freeVoteCode() : code
}
