/*
 * Serves projects, the choice of their steps, and the templates those steps come from. A new
 * project gets its processes from a template, and `choose` then marks which processes and nodes
 * are shown, both at creation and at later changes. `save` checks the other form fields, while
 * `detailOf` and `templateOf` turn a stored project into a reply or a new template. The handlers
 * change the shared record lists directly, so the order of checks and writes matters.
 */
import { isDeepStrictEqual } from 'node:util'
import type { StaffMember } from '@/common/api/crm'
import { projectStates } from '@/common/api/teamworkCodes'
import type {
  ProcessChoice,
  ProjectMember,
  ProjectTemplate,
  TeamworkProcess,
  TeamworkProject,
  TeamworkProjectDetail,
  TeamworkProjectForm,
  TeamworkProjectQuery,
} from '@/common/api/teamworkProjects'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import { staffMembers } from '../../records/account/staff'
import type { User } from '../../records/account/users'
import { communityById } from '../../records/communities/communities'
import { nodeContents } from '../../records/teamwork/nodeContents'
import { projectFiles } from '../../records/teamwork/projectFiles'
import { ratings } from '../../records/teamwork/projectRatings'
import { dailyReports, reportConfigs } from '../../records/teamwork/projectReports'
import {
  type Administrator,
  findNode,
  mayChange,
  memberCode,
  processesFrom,
  processRows,
  type Project,
  type ProjectProcess,
  projectByCode,
  projectRoles,
  projectRow,
  projects,
  stateOf,
  takesPart,
} from '../../records/teamwork/projects'
import { projectSummaries } from '../../records/teamwork/projectSummaries'
import { reportApplies } from '../../records/teamwork/reportApplies'
import { templateByCode, templates, type Template } from '../../records/teamwork/templates'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * The counters are raised before use, so the first new project gets the code XM3001.
 */
let lastProject = 3000
/**
 * The number also ends the codes inside a template: in template MB901, node XM2003-1-1 becomes
 * XM2003-1-1-T901.
 */
let lastTemplate = 900

/**
 * A tag arrives either as a bare role value or as a role object. Only the value is stored, and
 * `detailOf` looks the role up again.
 */
const administratorOf = ({ phone, name, tagList }: ProjectMember): Administrator => ({
  phone,
  name,
  tags: tagList.map((tag) => (typeof tag === 'string' ? tag : tag.value)),
})

/**
 * Builds the reply from the stored project. Dates are cut to the minute, so "2026-01-05 09:30:00"
 * becomes "2026-01-05 09:30". Each administrator's roles are looked up in the list of roles, so
 * they come in that list's order, and a stored value that the list doesn't have is left out.
 */
function detailOf(project: Project): TeamworkProjectDetail {
  const { code, title, communityId, templateCode, templateChannel, startDate, endDate, image, administrators } = project
  return {
    code,
    title,
    communityId,
    communityName: communityById(communityId).name,
    templateCode,
    templateChannel,
    startDate: startDate.slice(0, 16),
    endDate: endDate.slice(0, 16),
    image,
    adminList: administrators.map(({ phone, name, tags }) => ({
      phone,
      name,
      code: memberCode({ phone, name }),
      tagList: projectRoles.filter(({ value }) => tags.includes(value)),
    })),
    processList: processRows(project),
  }
}

/**
 * Guards changes to the steps only. Title, dates and people can be changed without this check.
 */
function needPart(project: Project, user: User): void {
  if (!mayChange(project, user)) fail('只有项目成员可以修改流程节点')
}

/** Stores which processes and nodes were chosen, and the new descriptions of the nodes. */
function choose(processes: ProjectProcess[], chosen: ProcessChoice['processList']): void {
  // The given processes are changed in place, and those that weren't sent keep their values.
  for (const { code, showFlag, nodeList } of chosen) {
    // On creation the project's own codes have only just been made, so the form can know only the
    // template's codes. Later forms send the project's codes, and both must match.
    const process = processes.find((one) => one.code === code || one.templateCode === code) ?? fail('流程不存在')
    process.showFlag = showFlag
    for (const sent of nodeList) {
      const node = process.nodeList.find((one) => one.code === sent.code || one.templateCode === sent.code) ?? fail('节点不存在')
      Object.assign(node, { showFlag: sent.showFlag, desc: sent.description })
    }
  }
}

/**
 * Checks the form and returns the fields that creation and later changes share, but stores nothing
 * itself. The code, the template, the creator and the steps aren't among them, so a changed form
 * can't overwrite those through this method.
 */
function save({
  title,
  communityId,
  memberList,
  startDate,
  endDate,
  image,
}: TeamworkProjectForm): Pick<Project, 'title' | 'communityId' | 'administrators' | 'startDate' | 'endDate' | 'image'> {
  if (!title.trim()) fail('项目名称不能为空')
  if (!memberList.length) fail('请选择项目成员')
  return {
    title,
    communityId: communityById(communityId).communityId,
    administrators: memberList.map(administratorOf),
    startDate,
    endDate,
    image,
  }
}

const row = ({ code, title }: Template): ProjectTemplate => ({ code, title })

/** Returns a personal template with the chosen processes and nodes of the project, without their progress. */
const templateOf = ({ processes }: Project, title: string, ownerCode: string): Template => ({
  code: `MB${++lastTemplate}`,
  title,
  ownerCode,
  processList: processes
    .filter(({ showFlag }) => showFlag)
    .map(({ code, title, nodeList }) => ({
      code: `${code}-T${lastTemplate}`,
      title,
      nodeList: nodeList
        .filter(({ showFlag }) => showFlag)
        .map(({ code, title, desc, type, leafFlag }) => ({ code: `${code}-T${lastTemplate}`, title, desc, type, leafFlag })),
    })),
})

export default service({
  'GET /teamwork/tk/group/staff/page': ({ query }): PageOfRows<StaffMember> =>
    pageOf(
      staffMembers().filter(({ staffName }) => staffName.includes(query.staffName ?? '')),
      query,
    ),
  'GET /teamwork/tk/project/member/tag/list': () => projectRoles,

  'POST /teamwork/tk/project/page': ({ body, user }: Call<TeamworkProjectQuery>): PageOfRows<TeamworkProject> => {
    // A null status matches every state. The state is worked out by `stateOf` for each project,
    // and any scope other than 2 leaves the list unrestricted.
    const found = projects.filter(
      (project) =>
        project.title.includes(body.title.trim()) &&
        (body.status === null || stateOf(project) === body.status) &&
        (body.scope !== 2 || takesPart(project, user)),
    )
    // Only the rows of the requested page are built, after the page is cut.
    const page = pageOf(found, body, 20)
    return { ...page, data: page.data.map(projectRow) }
  },

  'GET /teamwork/tk/project/detail': ({ query }) => detailOf(projectByCode(query.code)),

  'POST /teamwork/tk/project/create': ({ body, user }: Call<TeamworkProjectForm>) => {
    const template = templateByCode(body.templateCode)
    // The processes need the project's code, so it's drawn before the form is fully checked. A
    // refused form therefore leaves a gap in the numbers.
    const code = `XM${++lastProject}`
    const processes = processesFrom(template, code)
    choose(processes, body.processList)
    // `save` runs while the new record is being built, so an invalid form fails before anything is
    // added. New projects go to the front of the list.
    projects.unshift({
      ...save(body),
      code,
      processes,
      templateCode: template.code,
      templateChannel: body.templateChannel,
      creatorCode: user.opCode,
      members: [],
    })
  },

  'POST /teamwork/tk/project/modify': ({ body, user }: Call<TeamworkProjectForm>) => {
    const project = projectByCode(body.code)
    // The checked fields are held back until the steps have been checked too.
    const saved = save(body)
    // The form always sends the processes, even if they weren't changed.
    const processes = structuredClone(project.processes)
    // The choice is applied to a copy. It can then be compared with the stored steps, and a
    // refused request leaves the project as it was.
    choose(processes, body.processList)
    // Only a real difference in the steps needs a project member, so other users can still send a
    // new title with the same steps. The comparison is strict: a property set to undefined differs
    // from a missing one.
    if (!isDeepStrictEqual(processes, project.processes)) needPart(project, user)
    // Everything is written in one step, after the last check that can fail.
    Object.assign(project, saved, { processes })
  },

  'POST /teamwork/tk/project/status/modify': ({ body }: Call<{ code: string; status: number }>) => {
    const project = projectByCode(body.code)
    // Publishing is the only change of status accepted here, and it works once per project.
    if (body.status !== projectStates.publishing || project.published) fail('该项目已发布')
    project.published = true
  },

  'POST /teamwork/tk/project/del': ({ body }: Call<{ code: string }>) => {
    const project = projectByCode(body.code)
    // The project's logs stay with their authors. Its reports, files, summaries and ratings are deleted with the project.
    for (const content of nodeContents.filter(({ nodeCode }) => findNode(nodeCode)?.project === project)) content.nodeCode = undefined
    // The project leaves the list only after its logs have been detached, because the loop above
    // finds them through the project that their node belongs to.
    remove(projects, (other) => other === project)
    // The type asks only for a project code, so one loop can clear all these lists. A new kind of
    // record that belongs to a project has to be added here, or it would outlive the project.
    const belongings: { projectCode: string }[][] = [dailyReports, projectFiles, projectSummaries, ratings, reportApplies, reportConfigs]
    for (const records of belongings) remove(records, ({ projectCode }) => projectCode === project.code)
  },

  'GET /teamwork/tk/org/template/list': ({ user }) => templates.filter(({ orgId }) => orgId === user.orgId).map(row),
  'GET /teamwork/tk/user/template/list': ({ user }) => templates.filter(({ ownerCode }) => ownerCode === user.opCode).map(row),
  'GET /teamwork/tk/template/pn/detail': ({ query }): { processList: TeamworkProcess[] } => ({
    processList: templateByCode(query.templateCode).processList,
  }),

  'GET /teamwork/tk/process/list': ({ query }) => processRows(projectByCode(query.projectCode)),
  'POST /teamwork/tk/project/process/modify': ({ body, user }: Call<ProcessChoice>) => {
    const project = projectByCode(body.code)
    needPart(project, user)
    // The name is checked before the choice is stored, so a missing name leaves the steps
    // unchanged.
    if (body.saveUserTemplate && !body.templateTitle.trim()) fail('模板名称不能为空')
    choose(project.processes, body.processList)
    // The template is made after `choose`, so it holds the new choice and the new descriptions.
    if (body.saveUserTemplate) templates.push(templateOf(project, body.templateTitle, user.opCode))
  },
})
