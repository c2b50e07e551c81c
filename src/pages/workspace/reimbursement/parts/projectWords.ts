import type { ReimburseProject } from '@/common/api/reimbursement'

const states: Partial<Record<number, string>> = { 1: '未开始', 2: '进行中', 3: '已结束' }

/** Returns the state of an activity. The services send the state as a text or as a code, in one of several fields. */
export function getStatusText(project: ReimburseProject): string {
  const { statusText, statusMsg, statusName, projectStatusText, projectStatusName, statusLabel } = project
  const word = [statusText, statusMsg, statusName, projectStatusText, projectStatusName, statusLabel].find(Boolean)
  if (word) return word
  const code = [project.status, project.projectStatus, project.workState].find(
    (given) => given !== undefined && given !== null && given !== '',
  )
  return states[Number(code)] ?? '-'
}

export const isInProgress = (project: ReimburseProject): boolean => getStatusText(project).includes('进行中')

export const formatDateRange = ({ startTime, endTime }: ReimburseProject): string => [startTime, endTime].filter(Boolean).join(' 至 ')
