import type { EvalProjectRow } from '@/common/api/evalProjects'

interface ProjectState {
  text: string
  color: string
}

/** Returns the state to show for a project: "待发布" if unpublished, "已暂停" if paused, otherwise the progress. */
export function projectState({ status, process }: Pick<EvalProjectRow, 'status' | 'process'>): ProjectState {
  if (status === 1) return { text: '待发布', color: '#FF7C10' }
  if (status === 3) return { text: '已暂停', color: '#FF0404' }
  if (process === 1) return { text: '未开始', color: '#1890ff' }
  return process === 2 ? { text: '进行中', color: '#26C165' } : { text: '已结束', color: '#6D7278' }
}

/** Returns the project's place in words: the inspected places if the project has places of its own, otherwise the community. */
export const projectPlace = ({ evalType, pointLevel1Text, communityInfo }: EvalProjectRow): string =>
  ([12, 21].includes(Number(evalType)) ? pointLevel1Text : communityInfo?.[0]?.name) ?? ''
