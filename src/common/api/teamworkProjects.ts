// Teamwork: projects, the templates that they come from, their processes and nodes, and the people who take part.
import { type PageOfRows, requestClient } from '@/common/utils/request'
import type { StaffMember } from './crm'
import { projectStates } from './teamworkCodes'

// --- People

export const teamworkTkGroupStaffPagePath = '/teamwork/tk/group/staff/page'
export const teamworkTkProjectMemberTagListPath = '/teamwork/tk/project/member/tag/list'

/** Phone number and name, by which most requests of this service identify a person. */
export interface MemberRef {
  phone: string
  name: string
}

export interface ProjectRole {
  sort: number
  value: string
  name: string
}

/** Member of a project. `tagList` holds the values of the member's roles; in the detail of a project, it holds records. */
export interface ProjectMember extends MemberRef {
  /** 1 if this user has added the member or changed the member's roles. Only the app sets this field. */
  type?: number
  code?: string
  tagList: (string | Pick<ProjectRole, 'value'>)[]
}

/** All staff at once. */
export const listGroupStaff = () =>
  requestClient.get<{ data?: StaffMember[] | null } | null>(teamworkTkGroupStaffPagePath, { pageNo: 1, pageSize: -1, staffName: '' })
export const listProjectRoles = () => requestClient.get<ProjectRole[] | null>(teamworkTkProjectMemberTagListPath)

// --- Projects

export const teamworkTkProjectPagePath = '/teamwork/tk/project/page'
export const teamworkTkProjectDetailPath = '/teamwork/tk/project/detail'
export const teamworkTkProjectCreatePath = '/teamwork/tk/project/create'
export const teamworkTkProjectModifyPath = '/teamwork/tk/project/modify'
export const teamworkTkProjectStatusModifyPath = '/teamwork/tk/project/status/modify'
export const teamworkTkProjectDelPath = '/teamwork/tk/project/del'

export interface TeamworkProject {
  code: string
  title: string
  communityId: number
  communityName: string
  image?: string | null
  startDate?: string | null
  endDate?: string | null
  adminNameList?: string[] | null
  normalMemberNameList?: string[] | null
  status: number
  statusText: string
  /** Number of steps that are done, and number of all steps. */
  finishCount: number
  totalCount: number
  /** Names of the processes that are running. */
  goingProcessList?: string[] | null
}

export interface TeamworkProjectQuery {
  pageNo: number
  pageSize: number
  title: string
  /** 2: only projects in which the user takes part; otherwise all projects. */
  scope?: number
  /** null: every state. */
  status: number | null
}

export interface TeamworkProjectDetail {
  code: string
  title: string
  communityId: number
  communityName?: string | null
  adminList?: ProjectMember[] | null
  templateCode?: string | null
  templateChannel?: number | null
  processList?: TeamworkProcess[] | null
  startDate?: string | null
  endDate?: string | null
  image?: string | null
}

export interface TeamworkProjectForm {
  /** Code of the project that is changed. `projectCode` holds the same code. */
  code?: string
  projectCode: string
  title: string
  communityId: number | ''
  memberList: ProjectMember[]
  templateCode: string | null
  templateChannel: number
  processList: ChosenProcess[]
  startDate: string
  endDate: string
  image: string
}

export const listTeamworkProjects = (body: TeamworkProjectQuery) =>
  requestClient.post<PageOfRows<TeamworkProject>>(teamworkTkProjectPagePath, body)
export const getTeamworkProject = (query: { code: string }) => requestClient.get<TeamworkProjectDetail>(teamworkTkProjectDetailPath, query)
export const createTeamworkProject = (body: TeamworkProjectForm) => requestClient.post(teamworkTkProjectCreatePath, body)
export const modifyTeamworkProject = (body: TeamworkProjectForm) => requestClient.post(teamworkTkProjectModifyPath, body)
export const publishTeamworkProject = ({ code }: Pick<TeamworkProject, 'code'>) =>
  requestClient.post(teamworkTkProjectStatusModifyPath, { code, status: projectStates.publishing })
export const deleteTeamworkProject = ({ code }: Pick<TeamworkProject, 'code'>) => requestClient.post(teamworkTkProjectDelPath, { code })

// --- Templates

export const teamworkTkOrgTemplateListPath = '/teamwork/tk/org/template/list'
export const teamworkTkUserTemplateListPath = '/teamwork/tk/user/template/list'
export const teamworkTkTemplatePnDetailPath = '/teamwork/tk/template/pn/detail'

export interface ProjectTemplate {
  code: string
  title: string
}

export const listOrgProjectTemplates = () => requestClient.get<ProjectTemplate[] | null>(teamworkTkOrgTemplateListPath, { search: '' })
export const listUserProjectTemplates = () => requestClient.get<ProjectTemplate[] | null>(teamworkTkUserTemplateListPath, { search: '' })
export const getTemplateProcesses = (query: { templateCode: string }) =>
  requestClient.get<{ processList?: TeamworkProcess[] | null } | null>(teamworkTkTemplatePnDetailPath, query)

// --- Processes and nodes

export const teamworkTkProcessListPath = '/teamwork/tk/process/list'
export const teamworkTkProjectProcessModifyPath = '/teamwork/tk/project/process/modify'

/** A stage of a project, or of a template. */
export interface TeamworkProcess {
  code: string
  title: string
  status?: number
  statusText?: string
  startDate?: string | null
  endDate?: string | null
  /** The project keeps the process. Missing in templates. */
  showFlag?: boolean | null
  sort?: number
  templateCode?: string | null
  nodeList?: TeamworkNode[] | null
}

/** A step of a process. */
export interface TeamworkNode {
  code: string
  title: string
  status?: number
  /** Requirements of the node. In `ChosenNode`, this text is called `description`. */
  desc?: string | null
  /** Something has been recorded at this node. */
  fillFlag?: boolean
  /** The node can't be opened. */
  leafFlag?: boolean
  type?: number
  showFlag?: boolean | null
  sort?: number
  templateCode?: string | null
}

/** Process in a request. `showFlag` tells whether the project keeps the process. */
export interface ChosenProcess {
  code: string
  title: string
  showFlag: boolean
  templateCode?: string
  sort?: number
  nodeList: ChosenNode[]
}

export interface ChosenNode {
  code: string
  title: string
  description: string
  showFlag: boolean
  type?: number
  templateCode?: string
  sort?: number
}

export interface ProcessChoice {
  /** Code of the project. */
  code: string
  processList: ChosenProcess[]
  /** Stores the choice as a template of the user, too. `templateTitle`: name of this template. */
  saveUserTemplate: boolean
  templateTitle: string
}

export const listProjectProcesses = (query: { projectCode: string }) =>
  requestClient.get<TeamworkProcess[] | null>(teamworkTkProcessListPath, query)
export const modifyProjectProcesses = (body: ProcessChoice) => requestClient.post(teamworkTkProjectProcessModifyPath, body)
