import dayjs from 'dayjs'
import { completedNode, projectStates, runningProcess } from '@/common/api/teamworkCodes'
import type { MemberRef, ProjectRole, TeamworkNode, TeamworkProcess, TeamworkProject } from '@/common/api/teamworkProjects'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { date, day, now } from '../../time'
import type { User } from '../account/users'
import { communities, communityById } from '../communities/communities'
import { contentsOf } from './nodeContents'
import { staffRefs } from './staffTags'
import { templateByCode, type Template, type TemplateNode } from './templates'

export interface ProjectNode extends TemplateNode {
  templateCode: string
  showFlag: boolean
  isCompleted?: boolean
  /** True if the node can't be changed any more. */
  isLocked?: boolean
}

export interface ProjectProcess {
  code: string
  title: string
  templateCode: string
  showFlag: boolean
  startDate?: string
  endDate?: string
  nodeList: ProjectNode[]
}

/** An administrator of a project, with the values of the person's roles. */
export interface Administrator extends MemberRef {
  tags: string[]
}

export interface Project {
  code: string
  title: string
  communityId: number
  image: string
  startDate: string
  /** Empty if the end is still open. */
  endDate: string
  templateCode: string
  templateChannel: number
  creatorCode: string
  administrators: Administrator[]
  members: MemberRef[]
  /** False or undefined: not yet published; "publishing": the server is publishing the project. */
  published?: boolean | 'publishing'
  /** True if the project takes ratings. */
  isRated?: boolean
  processes: ProjectProcess[]
}

export const memberCode = ({ phone }: MemberRef) => `CY${phone.slice(-4)}`

export const projectRoles: ProjectRole[] = ['项目负责人', '现场执行', '资料管理', '质量监督'].map((name, index) => ({
  sort: index + 1,
  value: String(index + 1),
  name,
}))

/** Returns the processes of a template for the project with this code. */
export function processesFrom({ processList }: Template, projectCode: string): ProjectProcess[] {
  return processList.map((process, index) => ({
    code: `${projectCode}-${index + 1}`,
    title: process.title,
    templateCode: process.code,
    showFlag: true,
    nodeList: process.nodeList.map((node, place) => ({
      ...node,
      code: `${projectCode}-${index + 1}-${place + 1}`,
      templateCode: node.code,
      showFlag: true,
    })),
  }))
}

/** Returns the nodes that a project keeps. */
const keptNodes = ({ processes }: Project) =>
  processes.filter(({ showFlag }) => showFlag).flatMap(({ nodeList }) => nodeList.filter(({ showFlag }) => showFlag))

/** Demo projects of several states and lengths. `demoTitle` makes the other projects. */
const titles: [title: string, community: number, template: string, first: number, last: number | undefined, done: number][] = [
  ['锦绣江南花园三期业主大会', 0, 'MB01', -24, 18, 6],
  ['桂语听澜轩业委会换届', 1, 'MB01', -40, 0, 11],
  ['学府雅居东苑外墙维修', 2, 'MB03', -60, undefined, 3],
  ['湖墅片区 A&B 组 #3 楼道整治（完成 80% 后复核）', 0, 'MB03', -12, 9, 2],
  ['运河上院满意度调查', 3, 'MB02', -30, -2, 6],
  ['大关西六苑首次业主大会筹备', 4, 'MB01', 6, 70, 0],
  ['湖滨花园公共收益公示与分配方案意见征集', 5, 'MB02', -5, 25, 1],
]

const demoTitle = (index: number): (typeof titles)[number] => {
  const kind = index % 3
  const community = 3 + (index % 14)
  const first = -90 + index * 6
  return [
    `${communities[community].name}${['业主大会', '满意度调查', '设施维修'][kind]}`,
    community,
    `MB0${kind + 1}`,
    first,
    first + 45,
    first > 0 ? 0 : first + 45 < 0 ? 99 : 2,
  ]
}

export const projects = collection<Project>(() => {
  const people = staffRefs()
  const [chief] = people
  return Array.from({ length: 25 }, (_, index) => {
    const [title, community, templateCode, first, last, done] = titles[index] ?? demoTitle(index)
    const code = `XM${2001 + index}`
    const others = people.slice(6 + index, 6 + index + (index ? 1 : 5))
    const project: Project = {
      code,
      title,
      templateCode,
      templateChannel: 1,
      creatorCode: 'OP1001',
      communityId: communities[community].communityId,
      image: demoFile(['demo-community.svg', 'demo-wall-2.svg', 'demo-lift-door.svg'][index % 3]),
      startDate: day(first, '00:00'),
      // The second project ends today.
      endDate: last === undefined ? '' : last ? day(last, '00:00') : day(0, '23:59:59'),
      administrators: [...(index % 4 === 3 ? [] : [chief!]), ...others].map((person, place) => ({
        ...person,
        tags: place ? [String((place % 3) + 2)] : ['1'],
      })),
      members: people.slice(12 + index, 14 + index),
      published: index === 8 ? 'publishing' : index % 6 !== 5 || index === 5,
      isRated: index % 2 === 0,
      processes: processesFrom(templateByCode(templateCode), code),
    }
    if (!index) fillMainProject(project)
    if (index === 3) leaveOutProcesses(project)
    keptNodes(project)
      .slice(0, done)
      .forEach((node) => (node.isCompleted = true))
    // Two projects that keep none of their processes, and so have no steps.
    if (index === 10 || index === 16) project.processes.forEach((process) => (process.showFlag = false))
    return project
  })
})

/** Code of the project to which most contents belong. */
export const mainProject = 'XM2001'

function fillMainProject({ processes, administrators }: Project): void {
  administrators[0].tags = ['1', '2']
  const [preparation, notices, voting, counting] = processes as [ProjectProcess, ProjectProcess, ProjectProcess, ProjectProcess]
  Object.assign(preparation, { startDate: date(-24), endDate: date(-12) })
  Object.assign(notices, { startDate: date(-11), endDate: date(4) })
  Object.assign(voting, { startDate: date(5) })
  Object.assign(counting, { endDate: date(18) })
  // Two further steps for votes: the first isn't linked to an owners' meeting yet, the second is linked to an earlier meeting.
  voting.nodeList.push({ ...voting.nodeList[0], code: `${voting.code}-4`, title: '补充表决（物业费标准）' })
  voting.nodeList.push({ ...voting.nodeList[0], code: `${voting.code}-5`, title: '议事规则修订表决' })
  preparation.nodeList[1].isLocked = true
  // A process whose steps are all hidden.
  const extra = {
    ...counting,
    code: `${mainProject}-5`,
    title: '后续事项',
    nodeList: counting.nodeList.map((node, place) => ({ ...node, code: `${mainProject}-5-${place + 1}`, showFlag: false })),
  }
  processes.push(extra)
}

/** Takes a process out of the project, and adds a process without steps. */
function leaveOutProcesses({ code, processes }: Project): void {
  processes[1].showFlag = false
  processes.push({ ...processes[2], code: `${code}-4`, title: '回访', nodeList: [] })
}

export const projectByCode = (code: unknown) => projects.find((project) => project.code === code) ?? fail('项目不存在')

export function findNode(code: unknown) {
  for (const project of projects) {
    for (const process of project.processes) {
      const node = process.nodeList.find((one) => one.code === code)
      if (node) return { project, process, node }
    }
  }
  return undefined
}

export const nodeByCode = (code: unknown) => findNode(code) ?? fail('节点不存在')

// --- Computed from the records

const stateTexts = ['', '待发布', '发布中', '未开始', '进行中', '已结束']

export function stateOf({ published, startDate, endDate }: Project): number {
  if (!published) return projectStates.unpublished
  if (published === 'publishing') return projectStates.publishing
  if (startDate > now()) return projectStates.notStarted
  return endDate && dayjs(endDate).isBefore(dayjs()) ? projectStates.ended : projectStates.running
}

export const takesPart = ({ administrators, members }: Project, { phone }: Pick<User, 'phone'>) =>
  [...administrators, ...members].some((person) => person.phone === phone)

/** Returns true if the user may change a project's contents: as its creator, or by working on it. A locked `node` can't be changed. */
export const mayChange = (project: Project, user: User, node?: ProjectNode) =>
  !node?.isLocked && (project.creatorCode === user.opCode || takesPart(project, user))

/** Returns a node. Fails if the user may not change the node. */
export function changeableNode(user: User, nodeCode: unknown): ProjectNode {
  const { project, node } = nodeByCode(nodeCode)
  return mayChange(project, user, node) ? node : fail('您没有权限修改该节点')
}

const isDone = ({ nodeList }: ProjectProcess) => nodeList.every(({ showFlag, isCompleted }) => !showFlag || isCompleted)

/** Returns the first process of a running project with a step that is left to do, or undefined. */
const runningProcessOf = (project: Project) =>
  stateOf(project) === projectStates.running
    ? project.processes.find((process) => process.showFlag && process.nodeList.some(({ showFlag }) => showFlag) && !isDone(process))
    : undefined

export function projectRow(project: Project): TeamworkProject {
  const { code, title, communityId, image, startDate, endDate, administrators, members } = project
  const status = stateOf(project)
  const nodes = keptNodes(project)
  const running = runningProcessOf(project)
  return {
    code,
    title,
    communityId,
    communityName: communityById(communityId).name,
    image,
    startDate: startDate.slice(0, 16),
    endDate: endDate.slice(0, 16) || null,
    adminNameList: administrators.map(({ name }) => name),
    normalMemberNameList: members.map(({ name }) => name),
    status,
    statusText: stateTexts[status],
    finishCount: nodes.filter(({ isCompleted }) => isCompleted).length,
    totalCount: nodes.length,
    goingProcessList: running ? [running.title] : [],
  }
}

/** Returns all processes, including those that the project doesn't keep. */
export function processRows(project: Project): TeamworkProcess[] {
  const running = runningProcessOf(project)
  return project.processes.map((process, index) => {
    const { code, title, templateCode, showFlag, startDate, endDate } = process
    const status = process === running ? runningProcess : isDone(process) ? 3 : 1
    return {
      code,
      title,
      templateCode,
      showFlag,
      startDate,
      endDate,
      status,
      sort: index + 1,
      statusText: ['', '未开始', '进行中', '已完成'][status],
      nodeList: process.nodeList.map((node, place): TeamworkNode => ({
        code: node.code,
        title: node.title,
        desc: node.desc,
        type: node.type,
        templateCode: node.templateCode,
        showFlag: node.showFlag,
        sort: place + 1,
        status: node.isCompleted ? completedNode : 1,
        fillFlag: contentsOf(node.code).length > 0,
        leafFlag: !!node.leafFlag,
      })),
    }
  })
}
