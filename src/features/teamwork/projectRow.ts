import dayjs from 'dayjs'
import type { TeamworkProject } from '@/common/api/teamworkProjects'
import { projectStates } from '@/common/api/teamworkCodes'

/** Tabs that filter the list by status; 0: any status. */
export const projectTabs: { label: string; status: number }[] = [
  { label: '全部', status: 0 },
  { label: '待发布', status: projectStates.unpublished },
  { label: '未开始', status: projectStates.notStarted },
  { label: '进行中', status: projectStates.running },
  { label: '已结束', status: projectStates.ended },
]

const colors: Partial<Record<number, string>> = {
  [projectStates.notStarted]: '#FF7C10',
  [projectStates.running]: '#1890ff',
  [projectStates.ended]: '#26C165',
}
export const projectColor = (status: number) => colors[status] ?? '#909399'

/** Returns the days until the end, rounded up: 1 if only an hour is left. 0 after the end. */
export const daysLeft = (end: string) => Math.max(0, Math.ceil(dayjs(end).diff(dayjs(), 'day', true))) || 0

export const membersOf = ({ adminNameList, normalMemberNameList }: TeamworkProject) =>
  [...(adminNameList ?? []), ...(normalMemberNameList ?? [])].join('、')
