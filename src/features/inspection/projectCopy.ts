import type { EvalCheckItemNode } from '@/common/api/evalItems'
import type { EvalRefPointNode } from '@/common/api/evalPlaces'
import type { EvalIssueGroup } from '@/common/api/evalProjects'
import type { EvalResultButton } from '@/common/api/evalResults'
import { alike, copy, same } from '@/mixins/saving/copy'
import { storedList } from '@/runtime'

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

const projects = storedList<ProjectEntry>('LOCAL_EVAL_PROJECT_INFO')

/** A part of the project's copy; null: there is none. All who read it share it: it is never changed in place. */
export const getLocalEvalProjectInfo = <Part extends keyof ProjectCopy>(
  assignCode: string,
  part: Part,
): NonNullable<ProjectCopy[Part]> | null => projects.read().find(({ key }) => alike(key, assignCode))?.data?.[part] || null

/** Changes one part of a copy that is there. */
export function setLocalEvalProjectInfo<Part extends keyof ProjectCopy>(assignCode: string, part: Part, value: ProjectCopy[Part]): void {
  if (projects.read().some(({ key, data }) => alike(key, assignCode) && data)) keepProjectParts(assignCode, { [part]: value })
}

/** Keeps the parts that came. Those that are missing, since their call failed, stay as they were. */
export function keepProjectParts(assignCode: string, parts: ProjectCopy): void {
  const before = projects.read()
  const own = before.find(({ key }) => alike(key, assignCode))
  const news = changed(parts, own?.data)
  if (own && !Object.keys(news).length) return
  const entry = { key: assignCode, data: { ...own?.data, ...news } }
  const entries = own ? before.map((other) => (other === own ? entry : other)) : [...before, entry]
  // The trees of other projects can be fetched again. What was set by hand is nowhere else.
  if (!projects.write(entries)) projects.write(entries.map((other) => (other === entry ? entry : withoutTrees(other))))
}

/** Copies of those parts that came and say something new. */
function changed(parts: ProjectCopy, known: ProjectCopy = {}): ProjectCopy {
  const names = (Object.keys(parts) as (keyof ProjectCopy)[]).filter((part) => parts[part] && !same(parts[part], known[part]))
  return copy(Object.assign({}, ...names.map((part) => ({ [part]: parts[part] }))))
}

const withoutTrees = ({ key, data: { button, checkItemSettings } = {} }: ProjectEntry): ProjectEntry => ({
  key,
  data: { button, checkItemSettings },
})
