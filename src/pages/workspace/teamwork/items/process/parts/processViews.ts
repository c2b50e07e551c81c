import { completedNode, runningProcess } from '@/common/api/teamworkCodes'
import type { TeamworkNode, TeamworkProcess } from '@/common/api/teamworkProjects'

export interface ProcessView {
  code: string
  title: string
  isRunning: boolean
  /** Empty if the process has no dates. */
  period: string
  nodes: NodeView[]
}

export interface NodeView extends Pick<TeamworkNode, 'code' | 'title' | 'fillFlag' | 'leafFlag' | 'type'> {
  isCompleted: boolean
}

function periodOf({ startDate, endDate }: TeamworkProcess): string {
  if (startDate && endDate) return `${startDate} ~ ${endDate}`
  if (startDate) return `开始时间：${startDate}`
  return endDate ? `结束时间：${endDate}` : ''
}

/** Returns the views of the entries that the project keeps. If an entry can't be read, the others still show. */
function kept<Entry extends { showFlag?: boolean | null }, View>(
  entries: Entry[] | null | undefined,
  kind: string,
  view: (entry: Entry) => View,
): View[] {
  const views: View[] = []
  for (const entry of entries ?? []) {
    try {
      if (entry.showFlag) views.push(view(entry))
    } catch (error) {
      console.error(`处理${kind}节点数据出错:`, error)
    }
  }
  return views
}

const nodeView = ({ code, title, status, fillFlag, leafFlag, type }: TeamworkNode): NodeView => ({
  code,
  title,
  fillFlag,
  leafFlag,
  type,
  isCompleted: status === completedNode,
})

/** Returns the processes of a project with their nodes. Processes without a kept node are left out. */
export const processViews = (processes: TeamworkProcess[] | null | undefined): ProcessView[] =>
  kept(processes, '一级', (process) => ({
    code: process.code ?? '',
    title: process.title ?? '',
    isRunning: process.status === runningProcess,
    period: periodOf(process),
    nodes: kept(process.nodeList, '二级', nodeView),
  })).filter(({ nodes }) => nodes.length)
