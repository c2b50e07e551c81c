import type { ChosenNode, ChosenProcess, TeamworkNode, TeamworkProcess } from '@/common/api/teamworkProjects'
import { alike } from '@/common/utils/copy'
import type { ListRule } from '@/mixins/saving/mergeLoaded'

// Choice of a project's processes and nodes. The project keeps the entries with `showFlag: true`.

interface KeptNode extends TeamworkNode {
  showFlag: boolean
}

export interface KeptProcess extends TeamworkProcess {
  showFlag: boolean
  /** Shows the nodes of the process. */
  isExpand: boolean
  nodeList: KeptNode[]
}

interface ReadOptions {
  /** Value of `showFlag` for processes and nodes that have none. */
  unsaid: boolean
  /** Returns the template code of a step that names no template. */
  templateCode?: (step: { code: string }) => string
}

/** Turns the server's processes into the choice. The steps keep all their fields, because some, such as `desc`, are sent back. */
export function readProcesses(
  list: (TeamworkProcess & { isExpand?: boolean })[] | null | undefined,
  { unsaid, templateCode }: ReadOptions,
): KeptProcess[] {
  const read = <Step extends TeamworkProcess | TeamworkNode>(step: Step, index: number) => ({
    ...step,
    title: step.title ?? '',
    templateCode: step.templateCode || templateCode?.(step),
    sort: typeof step.sort === 'number' ? step.sort : index + 1,
    showFlag: typeof step.showFlag === 'boolean' ? step.showFlag : unsaid,
  })
  return (list ?? []).map((process, index) => {
    const own = read(process, index)
    return { ...own, isExpand: process.isExpand ?? own.showFlag, nodeList: (process.nodeList ?? []).map(read) }
  })
}

/** Applies an earlier choice to a list that has just loaded. Steps that the earlier choice lacks stay as loaded. */
export function applyChoice(processes: KeptProcess[], earlier: KeptProcess[]): void {
  for (const process of processes) {
    const before = earlier.find(({ code }) => alike(code, process.code))
    if (!before) continue
    process.showFlag = process.isExpand = before.showFlag
    for (const node of process.nodeList)
      node.showFlag = before.nodeList.find(({ code }) => alike(code, node.code))?.showFlag ?? node.showFlag
  }
}

export function tapProcess(process: KeptProcess): void {
  process.showFlag = !process.showFlag
  process.isExpand ||= process.showFlag
  for (const node of process.nodeList) node.showFlag = process.showFlag
}

export function tapNode(process: KeptProcess, node: KeptNode): void {
  node.showFlag = !node.showFlag
  process.showFlag = node.showFlag || process.nodeList.some(({ showFlag }) => showFlag)
}

interface Choice {
  code: string
  showFlag: boolean
  nodeList: { code: string; showFlag: boolean }[]
}

/** Merge rules: this user's choices are merged into the steps as colleagues have left them. */
export const chosenSteps: ListRule<Choice> = {
  keyOf: ({ code }) => code,
  fields: { nodeList: { keyOf: ({ code }) => code, fields: {}, given: true } },
  given: true,
  settle(process) {
    if (process.nodeList.length) process.showFlag = process.nodeList.some(({ showFlag }) => showFlag)
  },
}

export const keepsAnything = (processes: { showFlag: boolean; nodeList: { showFlag: boolean }[] }[]) =>
  processes.some(({ showFlag, nodeList }) => showFlag || nodeList.some((node) => node.showFlag))

// --- Data to send. It includes steps that the project doesn't keep

const sentNode = ({ code, title, desc, showFlag }: KeptNode): ChosenNode => ({ code, title, description: desc ?? '', showFlag })

/** Returns the processes to send if only the choice is saved, without the project's form. */
export const changedProcesses = (processes: KeptProcess[]): ChosenProcess[] =>
  processes
    .filter(({ nodeList }) => nodeList.length)
    .map(({ code, title, showFlag, nodeList }) => ({ code, title, showFlag, nodeList: nodeList.map(sentNode) }))

/** Returns the processes to send together with the project's form. Each step names its template. */
export const formProcesses = (processes: KeptProcess[]): ChosenProcess[] =>
  processes.map(({ code, title, showFlag, templateCode, sort, nodeList }) => ({
    code,
    title,
    showFlag,
    templateCode: templateCode ?? '',
    sort,
    nodeList: nodeList.map((node) => ({ ...sentNode(node), type: node.type, templateCode: node.templateCode ?? '', sort: node.sort })),
  }))
