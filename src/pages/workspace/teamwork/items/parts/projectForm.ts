import dayjs from 'dayjs'
import type { ProjectMember, TeamworkProject, TeamworkProjectDetail, TeamworkProjectForm } from '@/common/api/teamworkProjects'
import { alike } from '@/common/utils/copy'
import { sentMember } from './memberRoles'
import { formProcesses, type KeptProcess, readProcesses } from './processChoice'

export const timeFormat = 'YYYY-MM-DD HH:mm:ss'
export const publicTemplates = 1
export const ownTemplates = 2

export interface ProjectForm {
  title: string
  communityId: number | ''
  communityName: string
  memberList: ProjectMember[]
  templateCode: string | null
  templateChannel: number
  processList: KeptProcess[]
  startDate: string
  endDate: string
  /** Address of the picture. */
  image: string
}

export function newProject(): ProjectForm {
  const today = dayjs().startOf('day')
  return {
    title: '',
    communityId: '',
    communityName: '',
    memberList: [],
    templateCode: null,
    templateChannel: publicTemplates,
    processList: [],
    image: '',
    startDate: today.format(timeFormat),
    endDate: today.add(3, 'month').format(timeFormat),
  }
}

/**
 * Turns the server's processes into the choice. Steps without `showFlag` count as chosen. Steps without a template code get their own
 * code, or else the code of the project's template.
 */
export const readChoice = (list: Parameters<typeof readProcesses>[0], projectTemplate: string | null) =>
  readProcesses(list, { unsaid: true, templateCode: ({ code }) => code || (projectTemplate ?? '') })

/** Adds missing seconds. Some servers send times without them. */
const withSeconds = (time?: string | null) => (time ? dayjs(time).format(timeFormat) : '')

export const formOf = ({
  title,
  communityId,
  communityName,
  adminList,
  templateCode,
  templateChannel,
  processList,
  startDate,
  endDate,
  image,
}: TeamworkProjectDetail): ProjectForm => ({
  title,
  communityId,
  templateCode: templateCode ?? null,
  communityName: communityName ?? '',
  memberList: adminList ?? [],
  templateChannel: templateChannel ?? publicTemplates,
  processList: readChoice(processList, templateCode ?? null),
  startDate: withSeconds(startDate),
  endDate: withSeconds(endDate),
  image: image ?? '',
})

/** Returns the data to send. `projectCode` is empty for a new project. */
export function bodyOf({ communityName: _shown, processList, memberList, ...form }: ProjectForm, projectCode: string): TeamworkProjectForm {
  const lists = { memberList: memberList.map(sentMember), processList: formProcesses(processList) }
  return { ...form, ...lists, projectCode, code: projectCode || undefined }
}

/** Tells whether a project on the list is the one that was sent. */
export const isSent = (project: TeamworkProject, { title, communityId, startDate, endDate }: ProjectForm) =>
  project.title === title &&
  alike(project.communityId, communityId) &&
  dayjs(project.startDate).isSame(startDate, 'minute') &&
  dayjs(project.endDate).isSame(endDate, 'minute')
