import dayjs from 'dayjs'
import type { TeamworkProject } from '@/common/api/teamworkProjects'
import { projectStates } from '@/common/api/teamworkCodes'

/** What the list can be narrowed to; 0 stands for all. */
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

/** Days begun until the end; 0 once it has passed. */
export const daysLeft = (end: string) => Math.max(0, Math.ceil(dayjs(end).diff(dayjs(), 'day', true))) || 0

export const membersOf = ({ adminNameList, normalMemberNameList }: TeamworkProject) =>
  [...(adminNameList ?? []), ...(normalMemberNameList ?? [])].join('、')
