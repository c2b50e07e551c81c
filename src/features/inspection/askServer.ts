import {
  type EvalFinding,
  type EvalLayerResult,
  type EvalResultRecord,
  getPointItemTree,
  listPointItemResults,
  listWaitHandleRecords,
} from '@/common/api/evalResults'
import { alike } from '@/common/utils/copy'
import { type ReplyEnvelope, type RequestConfig, silentRequestConfig } from '@/common/utils/request'
import { cannotTell } from '@/mixins/saving/attempts'
import { loadAhead } from '@/mixins/loading/loadAhead'
import {
  alikeOf,
  findArrived,
  mayBeChanged,
  type StoredTraits,
  type Traits,
  traitsOfFinding,
  traitsOfPending,
  traitsOfResult,
  traitsOfSent,
} from './arrival'
import { itemOf } from './liftCopy'
import { readRows, waitBriefly } from './localStore'
import { type SendingNote, sentRecords } from './localTables'
import { type ResultEntry, returnedEntry } from './resultRules'
import { userName } from './team'

// These functions ask the server whether it has a record. Each function rejects if its request fails.

/** Thrown if a response has no body. Such a response mustn't be read as an empty list. */
export const emptyResponse = new Error('the response has no body')

function answered<Data>({ code, data }: ReplyEnvelope<Data>): Data {
  if (code === '') throw emptyResponse
  return data
}

/** Describes how records of one kind are recognised on the server. */
export interface RecordKind<Body> {
  traitsOf(body: Body): Traits
  /** Loads the records on the server that may include the sent one. */
  list(body: Body): Promise<StoredTraits[]>
  /** Returns true if the body changes a stored record. Sending such a request again does no harm. */
  isEdit?(body: Body): boolean
  /** Set if colleagues may edit a new record as soon as the server has stored the record. */
  isShared?: true
  /** The server lists one such record at most: the note needn't list earlier records. */
  isOnly?: true
}

/** Returns the note for a record that is about to be sent. After a lost response, the note helps to recognise the record. */
export async function noteOf<Body>({ traitsOf, list, isEdit, isOnly }: RecordKind<Body>, body: Body): Promise<SendingNote<Body>> {
  const [name, traits] = [userName(), traitsOf(body)]
  if (isEdit?.(body) || traits.photos.length) return { body, name }
  return { body, name, codesBefore: isOnly ? [] : (await list(body)).map(({ code }) => code) }
}

/**
 * Returns true if a similar record on the server may be older than the sent one: the sent record has no photos, and its note has no
 * `codesBefore`. Only the user can then tell whether the record has arrived.
 */
export const outcomeStaysUnknown = ({
  body: { images, handleCode },
  codesBefore,
}: SendingNote<{ images?: unknown[]; handleCode?: string }>): boolean => !handleCode && !codesBefore && !images?.length

/**
 * Returns the code of the sent record on the server. Returns undefined if the server doesn't seem to have the record, or if the
 * request changes a stored record: such a request may simply be sent again. `uid`: id of the record on this phone.
 *
 * `others`: bodies of the form's other attempts, if the user can be asked. The function then rejects with `cannotTell` in two cases:
 * - The server has a record that looks like the sent one, but may be older (`outcomeStaysUnknown`), or can't list its records.
 * - A colleague may have edited the record.
 */
export async function findSent<Body>(
  { traitsOf, list, isEdit, isShared }: RecordKind<Body>,
  note: SendingNote<Body>,
  uid = '',
  others?: Body[],
): Promise<string | undefined> {
  if (isEdit?.(note.body)) return undefined
  const taken = ((await waitBriefly(readRows(sentRecords, {}))) ?? []).filter((sent) => sent.uid !== uid).map(({ code }) => code)
  const isTaken = (code: string) => taken.includes(String(code))
  const sent = traitsOf(note.body)
  const { codesBefore } = note
  const mayBeOlder = others && !codesBefore && !sent.photos.length
  const stored = await list(note.body).catch((failure) => Promise.reject(mayBeOlder ? cannotTell : failure))
  const free = stored.filter(({ code }) => !isTaken(code))
  if (mayBeOlder) {
    if (alikeOf(sent, free).length) throw cannotTell
    return undefined
  }
  const found = findArrived(sent, stored, note, isTaken)
  if (!found && isShared && others && mayBeChanged(sent, free, note, others.map(traitsOf))) throw cannotTell
  return found?.code
}

/** Query for the results of a check item: at one place, or without `pointCode` at all places. */
interface ResultsAt {
  assignCode: string
  assignDataCode: string
  communityId: string | number
  pointCode?: string | null
}

async function storedResults(
  { assignCode, assignDataCode, communityId, pointCode }: ResultsAt,
  config?: RequestConfig,
): Promise<EvalResultRecord[]> {
  const found: EvalResultRecord[] = []
  const query = { assignCode, assignDataCode, communityId, pointCode: pointCode || undefined, pageSize: 100 }
  for (let pageNo = 1, pages = 1; pageNo <= pages; pageNo++) {
    const page = answered(await listPointItemResults({ ...query, pageNo }, { ...config, ...silentRequestConfig }))
    found.push(...(page?.data ?? []))
    pages = page?.totalPage ?? 0
  }
  return found
}

const results = { traitsOf: traitsOfSent, isEdit: ({ handleCode }: EvalLayerResult) => Boolean(handleCode) }

/** Describes how a sent result is found among the results of a community. A place may have several results of one check item. */
export const resultsIn = (communityId: string, config?: RequestConfig): RecordKind<EvalLayerResult> => ({
  ...results,
  isShared: true,
  list: async (body) => (await storedResults({ ...body, communityId }, config)).map((result) => traitsOfResult(result, result.code)),
})

/** Loads a stored result, also if a colleague has moved it to another place. Undefined: the server lists no such result. */
export async function findResult(at: ResultsAt, code?: string, config?: RequestConfig): Promise<EvalResultRecord | undefined> {
  const findAt = async (place: ResultsAt) => (await storedResults(place, config)).find((result) => String(result.code) === String(code))
  return (await findAt(at)) ?? (at.pointCode ? findAt({ ...at, pointCode: '' }) : undefined)
}

/**
 * Call in the setup of a form that edits a stored result. The returned function loads the present state of the result, right before a
 * save. If a colleague has deleted the result, the function returns an empty `handleCode`: the entry is saved as a new result. Some
 * lists don't show every result, so a result only counts as deleted if the server has listed it since the form was opened.
 */
export function resultNow(at: ResultsAt, handleCode?: string) {
  let wasListed = false
  async function find() {
    const stored = await findResult(at, handleCode)
    wasListed ||= Boolean(stored)
    return stored
  }
  if (handleCode) loadAhead(find)

  return async (sent: EvalLayerResult): Promise<Partial<ResultEntry> | undefined> => {
    if (!sent.handleCode) return undefined
    const stored = await find()
    if (stored) return returnedEntry({ ...stored, handleCode: sent.handleCode })
    return wasListed ? { handleCode: '' } : undefined
  }
}

/** Loads a lift's check item with its present result. */
export async function storedLiftItem(
  lift: { assignCode: string; pointCode: string },
  topAssignDataCode: string,
  code: string,
  config?: RequestConfig,
) {
  const groups = answered(await getPointItemTree({ ...lift, topAssignDataCode }, { ...config, ...silentRequestConfig }))
  return itemOf(groups ?? [], code)
}

/** Describes how a sent result is found at a lift, which has at most one result of each check item. */
export const resultsAtLift = (topAssignDataCode: string, config?: RequestConfig): RecordKind<EvalLayerResult> => ({
  ...results,
  isOnly: true,
  async list({ assignCode, pointCode, assignDataCode }) {
    const item = await storedLiftItem({ assignCode, pointCode: pointCode! }, topAssignDataCode, assignDataCode, config)
    return item?.check && item.handleCode ? [traitsOfResult(item, item.handleCode)] : []
  },
})

/** Describes how a sent finding is found in its project, even if the finding is already part of a result. */
export const findingsOfProject = (config?: RequestConfig): RecordKind<EvalFinding> => ({
  traitsOf: traitsOfFinding,
  async list({ assignCode, communityId, assignDataCode }) {
    const listOf = async (waitHandle: boolean) => {
      const groups = answered(await listWaitHandleRecords({ waitHandle, assignCode, communityId }, { ...config, ...silentRequestConfig }))
      return (groups?.find((group) => alike(group.assignDataCode, assignDataCode))?.dataLst ?? []).map(traitsOfPending)
    }
    return ([] as StoredTraits[]).concat(...(await Promise.all([false, true].map(listOf))))
  },
})
