/*
 * Derives the known issues of each lowest check item from one shared library and resolves the ids
 * that a result holds. Trees are rebuilt on each call, so ids must come out the same each time;
 * they depend only on the item code and positions in the library.
 */
import type { EvalIssueGroup, EvalIssueNode } from '@/common/api/evalProjects'
import type { ResultIssue } from '@/common/api/evalResults'
import { type CheckItem, checkItemByCode, checkItems, itemsBelow } from './checkItems'

type Branch = [name: string, below?: Branch[]]

const library: Branch[] = [
  ['外观', [['破损或缺失'], ['污渍、锈蚀'], ['标识不清', [['文字脱落'], ['位置不当']]]]],
  ['功能', [['无法正常使用'], ['反应迟缓或异响'], ['缺少保养记录']]],
]

/** Returns the issues that are often found at an item: two categories, one of them three levels deep. */
function issuesOf({ code }: Pick<CheckItem, 'code'>, branches = library, parentId = code, parentName = ''): EvalIssueNode[] {
  return branches.map(([name, below], index) => {
    // Positions count from 1: DL0101-2-3 is 功能/缺少保养记录. Reordering the library makes stored ids
    // name other issues.
    const issueId = `${parentId}-${index + 1}`
    const fullName = parentName ? `${parentName}/${name}` : name
    return { issueId, fullId: issueId, name, fullName, leaf: !below, subNodes: below ? issuesOf({ code }, below, issueId, fullName) : [] }
  })
}

export const issueLibrary = (assignCode: unknown): EvalIssueGroup[] =>
  checkItems
    .filter((item) => item.assignCode === assignCode && !itemsBelow(item).length)
    .map((item) => ({ assignDataCode: item.code, issues: issuesOf(item) }))

/** Returns the issues that a result names. */
export function chosenIssues(assignCode: string, assignDataCode: string, ids: string[]): ResultIssue[] {
  // Returns before the item is looked up, so a result without issues never reaches `fail`.
  if (!ids.length) return []
  const all = (nodes: EvalIssueNode[]): EvalIssueNode[] => nodes.flatMap((node) => [node, ...all(node.subNodes ?? [])])
  // Issues come in library order, not in the order of `ids`; unknown ids are dropped silently.
  return all(issuesOf(checkItemByCode(assignCode, assignDataCode)))
    .filter(({ issueId }) => ids.includes(issueId))
    .map(({ issueId, name, fullName }) => ({ issueId, issueTitle: name, issueFullTitle: fullName! }))
}
