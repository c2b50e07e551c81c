import type { EvalCheckItemNode } from '@/common/api/evalItems'
import type { EvalRefPointNode } from '@/common/api/evalPlaces'
import type { EvalIssueGroup } from '@/common/api/evalProjects'
import type { EvalResultButton } from '@/common/api/evalResults'
import { alike, copy, same } from '@/common/utils/copy'
import { walkTree } from '@/common/utils/utils'
import { storedList } from '@/runtime'

/** Setting of a check item: whether the form for a new result preselects a kind of reference points, and which kind. */
export interface CheckItemSetting {
  code: string
  /** Code of the item above. Undefined for top items. */
  parentCode?: string
  assignDataName: string
  leaf: boolean
  open: boolean
  /** 1 floor, 2 lift, 3 public area. */
  type: number
  /** Depth for floors: 1 down to the building, 2 to the unit, 3 to the floor. */
  level: number
  nodeLevel: number
  subNodes?: CheckItemSetting[]
}

/** Values of a new setting. The settings of check items that are added to a project later begin with `open: true`. */
export const newSetting = { open: false, type: 1, level: 3 }

/** Copy of a project on this phone, for work on a weak network. */
export interface ProjectCopy {
  checkItem?: EvalCheckItemNode[]
  /** Check items without the leaves of the tree. */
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

/** Returns one part of the project's copy. Null: there is none. All callers share this part, so never change the part in place. */
export const getLocalEvalProjectInfo = <Part extends keyof ProjectCopy>(
  assignCode: string,
  part: Part,
): NonNullable<ProjectCopy[Part]> | null => projects.read().find(({ key }) => alike(key, assignCode))?.data?.[part] || null

/** Changes one part of an existing copy. Without a copy nothing happens. */
export function setLocalEvalProjectInfo<Part extends keyof ProjectCopy>(assignCode: string, part: Part, value: ProjectCopy[Part]): void {
  if (projects.read().some(({ key, data }) => alike(key, assignCode) && data)) keepProjectCopy(assignCode, { [part]: value })
}

/** Stores the loaded parts of a project. Parts that aren't in `parts`, because their request has failed, stay as they were. */
export function keepProjectCopy(assignCode: string, parts: ProjectCopy): void {
  const before = projects.read()
  const own = before.find(({ key }) => alike(key, assignCode))
  const news = changed(parts, own?.data)
  if (own && !Object.keys(news).length) return
  const entry = { key: assignCode, data: { ...own?.data, ...news } }
  const entries = own ? before.map((other) => (other === own ? entry : other)) : [...before, entry]
  if (projects.write(entries)) return
  // If the storage is full, other projects lose their trees, which can be loaded again. If that isn't enough, they also lose the
  // settings of their check items, which are created anew when the project is opened. Settings that a user has changed exist only
  // here, so they stay.
  const reduceOthers = (reduce: (other: ProjectEntry) => ProjectEntry) =>
    projects.write(entries.map((other) => (other === entry ? entry : reduce(other))))
  if (!reduceOthers(withoutTrees)) reduceOthers(withoutNewSettings)
}

/** Returns copies of the loaded parts that differ from the known ones. */
function changed(parts: ProjectCopy, known: ProjectCopy = {}): ProjectCopy {
  const names = (Object.keys(parts) as (keyof ProjectCopy)[]).filter((part) => parts[part] && !same(parts[part], known[part]))
  return copy(Object.assign({}, ...names.map((part) => ({ [part]: parts[part] }))))
}

const withoutTrees = ({ key, data: { button, checkItemSettings } = {} }: ProjectEntry): ProjectEntry => ({
  key,
  data: { button, checkItemSettings },
})

function withoutNewSettings(entry: ProjectEntry): ProjectEntry {
  const { key, data } = withoutTrees(entry)
  let isChanged = false
  walkTree(data?.checkItemSettings, 'subNodes', ({ open, type, level }) => {
    isChanged ||= open || type !== newSetting.type || level !== newSetting.level
  })
  return { key, data: isChanged ? data : { button: data?.button } }
}
