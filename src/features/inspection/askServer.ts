import {
  type EvalFinding,
  type EvalLayerResult,
  type EvalResultRecord,
  getPointItemTree,
  listPointItemResults,
  listWaitHandleRecords,
} from '@/common/api/evalResults'
import { type ReplyEnvelope, type RequestConfig, silentRequestConfig } from '@/common/utils/request'
import { cannotTell } from '@/mixins/saving/attempts'
import { loadAhead } from '@/mixins/loading/loadAhead'
import {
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
import { inPassing, readRows } from './localStore'
import { type SendingNote, sentRecords } from './localTables'
import { type ResultEntry, toldEntry } from './resultRules'
import { userName } from './team'

// Has it arrived? All of these reject when the server can't be asked.

/** What a look rejects with whose reply is empty: it would read as if there were nothing. */
export const toldNothing = new Error('the server has told nothing')

function answered<Data>({ code, data }: ReplyEnvelope<Data>): Data {
  if (code === '') throw toldNothing
  return data
}

/** How records of one kind are known on the server. */
export interface RecordKind<Body> {
  traitsOf(body: Body): Traits
  /** Those that may have come of it. */
  list(body: Body): Promise<StoredTraits[]>
  /** It changes a stored record, and may be sent twice. */
  isEdit?(body: Body): boolean
  /** Others may change it as soon as it is there. */
  isShared?: true
  /** There is one at most, whose place it takes: nothing has to be told from it. */
  isOnly?: true
}

/** For a record that is about to be sent: what will tell it from others, should its answer get lost. */
export async function noteOf<Body>({ traitsOf, list, isEdit, isOnly }: RecordKind<Body>, body: Body): Promise<SendingNote<Body>> {
  const [name, traits] = [userName(), traitsOf(body)]
  if (isEdit?.(body) || traits.photos.length) return { body, name }
  return { body, name, alike: isOnly ? [] : (await list(body)).map(({ code }) => code) }
}

/** The server can't tell whether it has this new record: there is no photo to know it by, nor is it known what was there before. */
export const nobodyKnows = ({ body: { images, handleCode }, alike }: SendingNote<{ images?: unknown[]; handleCode?: string }>): boolean =>
  !handleCode && !alike && !images?.length

/**
 * The code under which the server has it. `uid`: of the record on this phone that it came from. `others`: what its form has sent
 * besides; then the user can be asked, and it rejects with `cannotTell` where it isn't known what was there before, or somebody
 * may have changed what came of it.
 */
export async function findSent<Body>(
  { traitsOf, list, isEdit, isShared }: RecordKind<Body>,
  note: SendingNote<Body>,
  uid = '',
  others?: Body[],
): Promise<string | undefined> {
  if (isEdit?.(note.body)) return undefined
  const taken = ((await inPassing(readRows(sentRecords, {}))) ?? []).filter((sent) => sent.uid !== uid).map(({ code }) => code)
  const isTaken = (code: string) => taken.includes(String(code))
  const sent = traitsOf(note.body)
  if (others && !note.alike && !sent.photos.length) throw cannotTell
  const stored = await list(note.body)
  const found = findArrived(sent, stored, note, isTaken)
  const free = stored.filter(({ code }) => !isTaken(code))
  if (!found && isShared && others && mayBeChanged(sent, free, note, others.map(traitsOf))) throw cannotTell
  return found?.code
}

/** Results of a check item: at one place, or everywhere. */
export interface ResultsAt {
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

/** Of which a place may have several. */
export const resultsIn = (communityId: string, config?: RequestConfig): RecordKind<EvalLayerResult> => ({
  ...results,
  isShared: true,
  list: async (body) => (await storedResults({ ...body, communityId }, config)).map((result) => traitsOfResult(result, result.code)),
})

/** Undefined: it has been deleted. One that was moved since is found at its new place. */
export async function findResult(at: ResultsAt, code?: string, config?: RequestConfig): Promise<EvalResultRecord | undefined> {
  const findAt = async (place: ResultsAt) => (await storedResults(place, config)).find((result) => String(result.code) === String(code))
  return (await findAt(at)) ?? (at.pointCode ? findAt({ ...at, pointCode: '' }) : undefined)
}

/**
 * In the setup of a stored result's form: gives the result as it is by then. What was entered for one that has been deleted becomes
 * a new one. Not every list names every result: only what it has shown since the form was opened can be missed there.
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
    if (stored) return toldEntry({ ...stored, handleCode: sent.handleCode })
    return wasListed ? { handleCode: '' } : undefined
  }
}

/** The item of a lift as the server has it. */
export async function storedLiftItem(
  lift: { assignCode: string; pointCode: string },
  topAssignDataCode: string,
  code: string,
  config?: RequestConfig,
) {
  const groups = answered(await getPointItemTree({ ...lift, topAssignDataCode }, { ...config, ...silentRequestConfig }))
  return itemOf(groups ?? [], code)
}

/** A lift has one result of an item. */
export const resultsAtLift = (topAssignDataCode: string, config?: RequestConfig): RecordKind<EvalLayerResult> => ({
  ...results,
  isOnly: true,
  async list({ assignCode, pointCode, assignDataCode }) {
    const item = await storedLiftItem({ assignCode, pointCode: pointCode! }, topAssignDataCode, assignDataCode, config)
    return item?.check && item.handleCode ? [traitsOfResult(item, item.handleCode)] : []
  },
})

/** Also those that somebody has put in order already. */
export const findingsOfProject = (config?: RequestConfig): RecordKind<EvalFinding> => ({
  traitsOf: traitsOfFinding,
  async list({ assignCode, communityId, assignDataCode }) {
    const stored: StoredTraits[] = []
    for (const waitHandle of [false, true]) {
      const groups = answered(await listWaitHandleRecords({ waitHandle, assignCode, communityId }, { ...config, ...silentRequestConfig }))
      stored.push(...(groups?.find((group) => group.assignDataCode === assignDataCode)?.dataLst ?? []).map(traitsOfPending))
    }
    return stored
  },
})
