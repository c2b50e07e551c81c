import type { EvalDegreeLevel, EvalIssueGroup, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, EvalResultRecord, ResultFile, ResultIssue } from '@/common/api/evalResults'
import { alike } from '@/common/utils/copy'
import { type PhotoMark, toMediaItems, type UploadItem } from '@/common/utils/imageTools'
import { walkTree, walkTreeLeaves } from '@/common/utils/utils'

interface ResultPoint {
  /** Code of the point. Empty, or the check item's own code: no point. */
  code: string | null
  fullName: string
}

/** Entries of an inspector for one check item at one place. */
export interface ResultEntry {
  /** Code of the stored result that is edited. Empty: a new result. */
  handleCode: string
  /** Value of the chosen button. 0: none. */
  buttonValue: number
  scoreValue: number
  content: string
  photos: UploadItem[]
  /** Documents, if the form takes any. */
  files: ResultFile[]
  issueIds: string[]
  /** Place of the result. A colleague may move a stored result to another place. Undefined: the place of the form. */
  point?: ResultPoint
  /** Exact position at the place, in words. */
  suffix: string
  degreeCode: number | string
  /** Count as the user has typed it. */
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

/** Returns the photos of a stored result. The server may list photos without an address, which can be neither shown nor sent. */
export const photosIn = <Photo extends { url: string }>(photos: Photo[] | null | undefined): Photo[] =>
  (photos ?? []).filter(({ url }) => url)

/** Mark on photos of a stored result. */
export const storedMark: PhotoMark = { name: 'zicon-new', color: 'red', size: '18' }

type StoredResult = Partial<Omit<EvalResultRecord, 'code'>> & { handleCode?: string }

/** Converts a stored result to the entries of a form. */
export const entryOf = (stored: StoredResult): ResultEntry => ({
  handleCode: stored.handleCode ?? '',
  buttonValue: Number(stored.button?.value ?? stored.buttonValue ?? 0),
  scoreValue: Number(stored.scoreValue ?? 0),
  content: stored.content ?? '',
  photos: photosIn(stored.imageLst).map((photo) => ({ ...photo, leftTopIcon: storedMark })),
  files: (stored.fileLst ?? []).map((file) => ({ ...file, name: file.title })),
  issueIds: (stored.selectedIssueIds ?? []).map(String),
  point: stored.pointCode ? { code: stored.pointCode, fullName: stored.pointFullName ?? '' } : undefined,
  suffix: stored.suffix ?? '',
  degreeCode: stored.degreeCode ?? '',
  degreeCount: String(stored.degreeCount ?? ''),
})

/** Fields of a stored result from which each entry is read. */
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

/**
 * Converts a stored result from a list to the entries of a form. If the list lacks a field or the place, the form keeps its own entry.
 */
export function returnedEntry(stored: StoredResult): Partial<ResultEntry> {
  const entry: Partial<ResultEntry> = entryOf(stored)
  for (const [field, names] of Object.entries(sources)) if (!names.some((name) => name in stored)) delete entry[field as keyof ResultEntry]
  if (!entry.point) delete entry.point
  return entry
}

/** Converts a stored result for forms with only a verdict, a text and photos. */
export const storedEntry = ({
  button,
  buttonValue,
  content,
  imageLst,
}: Omit<StoredResult, 'imageLst'> & { imageLst?: ResultFile[] | null }): Pick<ResultEntry, 'buttonValue' | 'content' | 'photos'> => ({
  buttonValue: Number(button?.value ?? buttonValue ?? 0),
  content: content ?? '',
  photos: photosIn(imageLst),
})

/** Puts a stored text above the typed text, unless the typed text contains the stored one. */
export const aboveTyped = (stored: string, typed: string) => (typed.includes(stored) ? typed : [stored, typed].filter(Boolean).join('\r\n'))

/**
 * Adds a stored result to the entries of a form: its new photos, and the text that `joined` makes of both texts. Returns false if the
 * stored result has neither text nor photos.
 */
export function addStored(
  entry: Pick<ResultEntry, 'content' | 'photos'>,
  { content = '', imageLst }: StoredResult,
  joined: (stored: string, typed: string) => string,
): boolean {
  const photos = photosIn(imageLst)
  if (!content && !photos.length) return false
  entry.content = joined(content ?? '', entry.content)
  entry.photos = [...entry.photos, ...photos.filter(({ url }) => !entry.photos.some((known) => known.url === url))]
  return true
}

/** Returns the folder of a project's photos. Uploads put it below a folder for the month (`monthFolder`): "date/202612/0/eval/…". */
export const photosPath = (assignCode: string) => `0/eval/${assignCode}/images`

type Target = Pick<EvalLayerResult, 'assignCode' | 'assignDataCode' | 'pointCode'>

/** Converts the entries of a form to a request. `withDegree`: the form asks for a degree; `withFiles`: the form takes documents. */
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

/** Returns a result as it was on the server before the user changed it (`seen`). A result without `seen` is returned as it is. */
export const seenOf = <Stored extends object>(stored: Stored): Stored => (stored as { seen?: Stored }).seen ?? stored

/**
 * Returns a stored result with the changes that its form is sending. If the browser reloads the page, the form opens with these
 * changes.
 */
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

/** Tells whether the form has neither text, issues, photos nor documents. */
export const isBare = ({ content, issueIds, photos, files }: ResultEntry) =>
  !content.trim() && !issueIds.length && !photos.length && !files.length

/** Tells whether the form of a project asks how severe a finding is. The types may be numbers or texts. */
export const asksForDegree = (levels: EvalDegreeLevel[] | undefined, evalType: unknown, dataType: unknown) =>
  Boolean(levels?.length) && [10, 12].includes(Number(evalType)) && [0, 1].includes(Number(dataType))

// --- Common issues

/** Returns the issues of one check item, from the last group that names the item. Undefined: the library is empty or not loaded. */
export const issuesOfItem = (library: EvalIssueGroup[], assignDataCode: string): EvalIssueNode[] | undefined =>
  library.length ? (library.filter((group) => alike(group.assignDataCode, assignDataCode)).pop()?.issues ?? []) : undefined

/** Removes issues that the library no longer has. Until the library is loaded, all issues stay. */
export function knownIssues(ids: string[], library?: EvalIssueNode[]): string[] {
  if (!library) return ids
  const known: string[] = []
  walkTree(library, 'subNodes', ({ issueId }) => known.push(String(issueId)))
  return ids.filter((id) => known.includes(id))
}

/** Returns the issues that the user can choose below these nodes, in the order of the tree. */
export function issueLeaves(nodes: EvalIssueNode[] | null | undefined): EvalIssueNode[] {
  const leaves: EvalIssueNode[] = []
  walkTreeLeaves(nodes, 'subNodes', (node) => leaves.push(node))
  return leaves
}

/** Returns the chosen issues with their names, from the library or else from the stored result. Issues without a name are left out. */
export function namedIssues(ids: string[], library?: EvalIssueNode[], stored: ResultIssue[] = []): { id: string; name: string }[] {
  const names = new Map(stored.map(({ issueId, issueTitle, issueFullTitle }) => [String(issueId), issueTitle || issueFullTitle]))
  for (const { issueId, name } of issueLeaves(library)) names.set(String(issueId), name)
  return ids.map((id) => ({ id, name: names.get(id) ?? '' })).filter(({ name }) => name)
}

/** Converts the ids of a form, which are texts, to the ids that the library or the stored result uses. */
export function sentIssueIds(ids: string[], library?: EvalIssueNode[], stored: ResultIssue[] = []): string[] {
  const known = [...issueLeaves(library), ...stored].map(({ issueId }) => issueId)
  return ids.map((id) => known.find((issueId) => alike(issueId, id)) ?? id)
}

/** Returns the chosen issues as a record on this phone stores them. Issues that neither library nor stored result has are left out. */
export function recordedIssues(ids: string[], library?: EvalIssueNode[], stored: ResultIssue[] = []): ResultIssue[] {
  const issues = new Map(stored.map((issue) => [String(issue.issueId), issue]))
  for (const { issueId, fullId, fullName, name } of issueLeaves(library)) {
    issues.set(String(issueId), { issueFullTitle: fullName ?? name, issueId: String(fullId ?? issueId), issueTitle: name })
  }
  return ids.map((id) => issues.get(String(id))).filter((issue): issue is ResultIssue => Boolean(issue))
}
