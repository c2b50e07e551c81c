import type { EvalCheckItemNode } from '@/common/api/evalItems'
import type { EvalRefPointNode } from '@/common/api/evalPlaces'
import type { EvalIssueGroup } from '@/common/api/evalProjects'
import type { EvalResultButton } from '@/common/api/evalResults'
import { getStorage, setStorage } from '@/runtime'

/** Whether and how findings of a check item are placed at a reference point. */
export interface CheckItemSetting {
  code: string
  /** None at the top. */
  parentCode?: string
  assignDataName: string
  leaf: boolean
  open: boolean
  /** 1 floor, 2 lift, 3 public area. */
  type: number
  /** Of floors: down to 1 the building, 2 the unit, 3 the floor. */
  level: number
  nodeLevel: number
  subNodes?: CheckItemSetting[]
}

/** What this phone knows of a project, for work on a weak network. */
export interface ProjectCopy {
  checkItem?: EvalCheckItemNode[]
  /** Without the items that have nothing below them. */
  noLeafcheckItem?: EvalCheckItemNode[]
  issues?: EvalIssueGroup[]
  button?: EvalResultButton[]
  floorPoint?: EvalRefPointNode[]
  liftPoint?: EvalRefPointNode[]
  publicPoint?: EvalRefPointNode[]
  checkItemSettings?: CheckItemSetting[]
}

interface ProjectEntry {
  /** The project's code. */
  key: string
  data?: ProjectCopy
}

const storageKey = 'LOCAL_EVAL_PROJECT_INFO'

function readEntries(): ProjectEntry[] {
  const stored = getStorage<ProjectEntry[]>(storageKey)
  return Array.isArray(stored) ? stored : []
}

/** A part of the project's copy; null: there is none. */
export const getLocalEvalProjectInfo = <Part extends keyof ProjectCopy>(assignCode: string, part: Part): NonNullable<ProjectCopy[Part]> | null =>
  readEntries().find(({ key }) => key === assignCode)?.data?.[part] || null

/** Changes one part of a copy that is there. */
export function setLocalEvalProjectInfo<Part extends keyof ProjectCopy>(assignCode: string, part: Part, value: ProjectCopy[Part]): void {
  if (readEntries().some(({ key, data }) => key === assignCode && data)) keepProjectParts(assignCode, { [part]: value })
}

/** Keeps the parts that came. Those that are missing, since their call failed, stay as they were. */
export function keepProjectParts(assignCode: string, parts: ProjectCopy): void {
  const entries = readEntries()
  const own = entries.find(({ key }) => key === assignCode)
  if (own) own.data = { ...own.data, ...came(parts) }
  else entries.push({ key: assignCode, data: came(parts) })
  // The trees of other projects can be fetched again. What was set by hand is nowhere else.
  if (!setStorage(storageKey, entries)) setStorage(storageKey, entries.map((entry) => (entry.key === assignCode ? entry : withoutTrees(entry))))
}

function came(parts: ProjectCopy): ProjectCopy {
  const those = { ...parts }
  for (const part of Object.keys(those) as (keyof ProjectCopy)[]) if (!those[part]) delete those[part]
  return those
}

const withoutTrees = ({ key, data: { button, checkItemSettings } = {} }: ProjectEntry): ProjectEntry => ({ key, data: { button, checkItemSettings } })
