import type { EvalDegreeLevel, EvalIssueGroup, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, EvalResultRecord, ResultFile, ResultIssue } from '@/common/api/evalResults'
import { type PhotoMark, toMediaItems, type UploadItem } from '@/common/utils/imageTools'
import { walkTree, walkTreeLeaves } from '@/common/utils/utils'
import { alike } from '@/mixins/saving/copy'

export interface ResultPoint {
  /** Empty, or the item's own code: none. */
  code: string | null
  fullName: string
}

/** What an inspector enters for one check item at one place. */
export interface ResultEntry {
  /** Of the stored result that is edited; empty: a new one. */
  handleCode: string
  /** 0: none chosen. */
  buttonValue: number
  scoreValue: number
  content: string
  photos: UploadItem[]
  /** Documents, where the form takes any. */
  files: ResultFile[]
  issueIds: string[]
  /** Where a stored result was found: a colleague may move it. Undefined: where the form is. */
  point?: ResultPoint
  /** Where exactly at the place. */
  suffix: string
  degreeCode: number | string
  /** As typed. */
  degreeCount: string
}

export const blankEntry = (): ResultEntry => ({
  handleCode: '',
  buttonValue: 0,
  scoreValue: 0,
  content: '',
  photos: [],
  files: [],
  issueIds: [],
  suffix: '',
  degreeCode: '',
  degreeCount: '',
})

/** On photos that were stored before. */
export const storedMark: PhotoMark = { name: 'zicon-new', color: 'red', size: '18' }

type StoredResult = Partial<Omit<EvalResultRecord, 'code'>> & { handleCode?: string }

/** The form of a stored result. */
export const entryOf = (stored: StoredResult): ResultEntry => ({
  handleCode: stored.handleCode ?? '',
  buttonValue: Number(stored.button?.value ?? stored.buttonValue ?? 0),
  scoreValue: Number(stored.scoreValue ?? 0),
  content: stored.content ?? '',
  photos: (stored.imageLst ?? []).map((photo) => ({ ...photo, leftTopIcon: storedMark })),
  files: (stored.fileLst ?? []).map((file) => ({ ...file, name: file.title })),
  issueIds: (stored.selectedIssueIds ?? []).map(String),
  point: stored.pointCode ? { code: stored.pointCode, fullName: stored.pointFullName ?? '' } : undefined,
  suffix: stored.suffix ?? '',
  degreeCode: stored.degreeCode ?? '',
  degreeCount: String(stored.degreeCount ?? ''),
})

/** By field of a form, what it is read from. */
const sources: { [Field in Exclude<keyof ResultEntry, 'handleCode' | 'point'>]: (keyof StoredResult)[] } = {
  buttonValue: ['button', 'buttonValue'],
  scoreValue: ['scoreValue'],
  content: ['content'],
  photos: ['imageLst'],
  files: ['fileLst'],
  issueIds: ['selectedIssueIds'],
  suffix: ['suffix'],
  degreeCode: ['degreeCode'],
  degreeCount: ['degreeCount'],
}

/** What a list tells of a stored result: the rest stays as the form has it, and so does a place that isn't named. */
export function toldEntry(stored: StoredResult): Partial<ResultEntry> {
  const entry: Partial<ResultEntry> = entryOf(stored)
  for (const [field, names] of Object.entries(sources)) if (!names.some((name) => name in stored)) delete entry[field as keyof ResultEntry]
  if (!entry.point) delete entry.point
  return entry
}

/** The same for forms that know neither codes nor issues. */
export const storedEntry = ({
  button,
  buttonValue,
  content,
  imageLst,
}: Omit<StoredResult, 'imageLst'> & { imageLst?: ResultFile[] | null }): Pick<ResultEntry, 'buttonValue' | 'content' | 'photos'> => ({
  buttonValue: Number(button?.value ?? buttonValue ?? 0),
  content: content ?? '',
  photos: imageLst ?? [],
})

/** A stored text above what is being entered, unless that says it already. */
export const aboveTyped = (stored: string, typed: string) => (typed.includes(stored) ? typed : [stored, typed].filter(Boolean).join('\r\n'))

/**
 * Adds a stored result to what is being entered: photos that aren't there yet, and its text as `joined` says. Answers
 * whether it had any.
 */
export function addStored(
  entry: Pick<ResultEntry, 'content' | 'photos'>,
  { content = '', imageLst }: StoredResult,
  joined: (stored: string, typed: string) => string,
): boolean {
  const photos = imageLst ?? []
  if (!content && !photos.length) return false
  entry.content = joined(content ?? '', entry.content)
  entry.photos = [...entry.photos, ...photos.filter(({ url }) => !entry.photos.some((known) => known.url === url))]
  return true
}

/** The folder of a project's photos, inside that of the month. */
export const photosPath = (assignCode: string) => `0/eval/${assignCode}/images`

type Target = Pick<EvalLayerResult, 'assignCode' | 'assignDataCode' | 'pointCode'>

/** What goes to the server; `withDegree` where the project asks for one, `withFiles` where the item takes documents. */
export function bodyOf(entry: ResultEntry, target: Target, withDegree = false, withFiles = false): EvalLayerResult {
  const { handleCode, buttonValue, scoreValue, content, photos, files, issueIds, point, suffix, degreeCode, degreeCount } = entry
  const hasDegree = withDegree && degreeCode !== ''
  const count = degreeCount.trim() === '' ? NaN : Number(degreeCount)
  return {
    checkLocation: false,
    videos: [],
    voices: [],
    images: toMediaItems(photos, 'offline'),
    buttonValue,
    content,
    ...target,
    pointCode: point ? point.code : target.pointCode,
    scoreValue,
    latitude: '',
    longitude: '',
    issueLst: issueIds,
    suffix,
    handleCode,
    degreeCode: hasDegree ? degreeCode : undefined,
    degreeCount: hasDegree && Number.isFinite(count) ? count : undefined,
    files: withFiles ? files : undefined,
  }
}

/** A stored result as the user first saw it, where its form was sent since. */
export const seenOf = <Stored extends object>(stored: Stored): Stored => (stored as { seen?: Stored }).seen ?? stored

/** A stored result as its form has just sent it: what the form begins with when the app was killed before the answer. */
export const asSent = <Stored extends object>(
  stored: Stored & Pick<StoredResult, 'degreeCode' | 'degreeCount'>,
  { content, buttonValue, scoreValue, suffix, images, issueLst, degreeCode, degreeCount }: EvalLayerResult,
): Stored => ({
  ...stored,
  seen: seenOf(stored),
  button: undefined,
  content,
  buttonValue,
  scoreValue,
  suffix,
  imageLst: images,
  selectedIssueIds: issueLst,
  degreeCode: degreeCode || stored.degreeCode,
  degreeCount: degreeCode ? degreeCount : stored.degreeCount,
})

/** Neither a word, nor an issue, nor a photo or document. */
export const isBare = ({ content, issueIds, photos, files }: ResultEntry) =>
  !content.trim() && !issueIds.length && !photos.length && !files.length

/** Whether the form of a project asks how bad a finding is; types may come as text. */
export const asksForDegree = (levels: EvalDegreeLevel[] | undefined, evalType: unknown, dataType: unknown) =>
  Boolean(levels?.length) && [10, 12].includes(Number(evalType)) && [0, 1].includes(Number(dataType))

// --- What is often found

/** Of one check item; the last group that names it holds. Undefined: the library hasn't come. */
export const issuesOfItem = (library: EvalIssueGroup[], assignDataCode: string): EvalIssueNode[] | undefined =>
  library.length ? (library.filter((group) => alike(group.assignDataCode, assignDataCode)).pop()?.issues ?? []) : undefined

/** Without those that the library no longer has. Until it has come, all of them stay. */
export function knownIssues(ids: string[], library?: EvalIssueNode[]): string[] {
  if (!library) return ids
  const known: string[] = []
  walkTree(library, 'subNodes', ({ issueId }) => known.push(String(issueId)))
  return ids.filter((id) => known.includes(id))
}

/** What can be chosen below a node, in the order of the tree. */
export function issueLeaves(nodes: EvalIssueNode[] | null | undefined): EvalIssueNode[] {
  const leaves: EvalIssueNode[] = []
  walkTreeLeaves(nodes, 'subNodes', (node) => leaves.push(node))
  return leaves
}

/** The chosen issues with their names; while the library isn't there, by those that the stored result carries. */
export function namedIssues(ids: string[], library?: EvalIssueNode[], stored: ResultIssue[] = []): { id: string; name: string }[] {
  const names = new Map(stored.map(({ issueId, issueTitle, issueFullTitle }) => [String(issueId), issueTitle || issueFullTitle]))
  for (const { issueId, name } of issueLeaves(library)) names.set(String(issueId), name)
  return ids.map((id) => ({ id, name: names.get(id) ?? '' })).filter(({ name }) => name)
}

/** The ids of a form, which are texts there, as the library or the stored result has them. */
export function sentIssueIds(ids: string[], library?: EvalIssueNode[], stored: ResultIssue[] = []): string[] {
  const known = [...issueLeaves(library), ...stored].map(({ issueId }) => issueId)
  return ids.map((id) => known.find((issueId) => alike(issueId, id)) ?? id)
}

/** The chosen issues as a record on this phone carries them. */
export function recordedIssues(ids: string[], library?: EvalIssueNode[], stored: ResultIssue[] = []): ResultIssue[] {
  const issues = new Map(stored.map((issue) => [String(issue.issueId), issue]))
  for (const { issueId, fullId, fullName, name } of issueLeaves(library)) {
    issues.set(String(issueId), { issueFullTitle: fullName ?? name, issueId: String(fullId ?? issueId), issueTitle: name })
  }
  return ids.map((id) => issues.get(String(id))).filter((issue): issue is ResultIssue => Boolean(issue))
}
