import type { ChosenNode, ChosenProcess, TeamworkNode, TeamworkProcess } from '@/common/api/teamworkProjects'
import type { ListRule } from '@/mixins/saving/mergeLoaded'

// Which processes and nodes a project keeps: those whose `showFlag` is true.

export interface KeptNode extends TeamworkNode {
  showFlag: boolean
}

export interface KeptProcess extends TeamworkProcess {
  showFlag: boolean
  /** Its nodes show. */
  isExpand: boolean
  nodeList: KeptNode[]
}

interface ReadOptions {
  /** What a process or node without a choice of its own counts as. */
  unsaid: boolean
  /** The template of one that names none. */
  templateCode?: (step: { code: string }) => string
}

/** Whatever else the server has told of them stays: it is sent back. */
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

/** Brings an earlier choice into a list that has just come; what it doesn't know stays. */
export function applyChoice(processes: KeptProcess[], earlier: KeptProcess[]): void {
  for (const process of processes) {
    const before = earlier.find(({ code }) => code === process.code)
    if (!before) continue
    process.showFlag = process.isExpand = before.showFlag
    for (const node of process.nodeList) node.showFlag = before.nodeList.find(({ code }) => code === node.code)?.showFlag ?? node.showFlag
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

/** What the user has chosen otherwise is brought into the steps as others have left them. */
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

// --- As they are sent: also what isn't kept

const sentNode = ({ code, title, desc, showFlag }: KeptNode): ChosenNode => ({ code, title, description: desc ?? '', showFlag })

/** For a project that has them already. */
export const changedProcesses = (processes: KeptProcess[]): ChosenProcess[] =>
  processes
    .filter(({ nodeList }) => nodeList.length)
    .map(({ code, title, showFlag, nodeList }) => ({ code, title, showFlag, nodeList: nodeList.map(sentNode) }))

/** With the form of a project: each says where in its template it comes from. */
export const formProcesses = (processes: KeptProcess[]): ChosenProcess[] =>
  processes.map(({ code, title, showFlag, templateCode, sort, nodeList }) => ({
    code,
    title,
    showFlag,
    templateCode: templateCode ?? '',
    sort,
    nodeList: nodeList.map((node) => ({ ...sentNode(node), type: node.type, templateCode: node.templateCode ?? '', sort: node.sort })),
  }))
