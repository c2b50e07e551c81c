/*
 * Runs the projects that follow a process: creates them from a plan, lists them, and edits the
 * stages, nodes and files inside. A project holds its stages as a tree. `sectionsOf` and `nodesOf`
 * flatten that tree but hand out the stored objects, so writing to a found node or section changes
 * the project itself. Calls that name a project search only its nodes, while deleting a node and
 * releasing a file search all projects.
 */
import { randomUUID } from 'node:crypto'
import type {
  NewStageNode,
  NodeFileInfo,
  NodeTemplate,
  ProcessCommunity,
  ProcessForm,
  ProcessProject,
  ProcessTemplate,
  StageNode,
  StageNodeChange,
  StageNodeFile,
} from '@/common/api/processes'
import type { PageOfRows } from '@/common/utils/request'
import { communityById } from '../../records/communities/communities'
import { registerCommunity } from '../../records/communities/registration'
import type { User } from '../../records/account/users'
import { newNode, nodesOf, processByCode, processProjects, rowOf, sectionsOf, stagesOf, treeOf } from '../../records/processes/projects'
import { nodePlans, plansIn, processPlans } from '../../records/processes/templates'
import { htmlPage } from '../../htmlPage'
import { fail, pageOf, service, withoutLogin, type Call } from '../../service'

/**
 * Appends the first eight hex digits of a random UUID in capitals, so a code is the prefix plus
 * eight characters.
 */
const freshCode = (prefix: string) => `${prefix}${randomUUID().slice(0, 8).toUpperCase()}`

/** Returns the day of a time such as "2025-03-08 00:00:00". An empty text removes the date. */
function dayOf(time: string): string | null {
  if (!time) return null
  return /^\d{4}-\d{2}-\d{2} \d{2}:\d{2}:\d{2}$/.test(time) ? time.slice(0, 10) : fail('日期格式不正确')
}

/**
 * The id may arrive as text or number. A missing one becomes 0 and fails unless a plan has that
 * id.
 */
const planOf = (templateId: unknown) => processPlans.find(({ id }) => id === Number(templateId || 0)) ?? fail('请选择项目模版')

/**
 * Shared by both create calls, whether the community was known or has just been registered. The
 * plan supplies the process id, the stages and the second half of the name, and the new project
 * goes to the front of the list.
 */
function create({ templateId, startLine, description }: ProcessForm, community: { communityId: number; name: string }, user: User) {
  const plan = planOf(templateId)
  const code = freshCode('LC')
  processProjects.unshift({
    code,
    name: `${community.name}${plan.name}`,
    communityId: community.communityId,
    createOpName: user.name,
    archive: false,
    processId: plan.id,
    startLine,
    description,
    stages: stagesOf(code, plan.stages),
  })
}

/** Returns the nodes of all projects, because some calls name only the node. */
const allNodes = () => processProjects.flatMap(({ stages }) => nodesOf(stages))
/**
 * Fails on an unknown code, so callers can write to the result without a check.
 */
const nodeIn = (nodes: StageNode[], code: string) => nodes.find((node) => node.code === code) ?? fail('节点不存在')

export default service({
  'GET /vote/mweb/': withoutLogin(() => htmlPage('流程进度', '<p>居民在此查看项目的进度。</p>')),

  'GET /teamwork/project/list': ({ query }): PageOfRows<ProcessProject> => {
    // An archive value of '-1' or none lists all projects, '1' the archived ones, and anything
    // else those not archived. An empty title matches each name.
    const { archive = '-1', title = '' } = query
    const found = processProjects.filter(
      (project) => project.name.includes(title) && (archive === '-1' || project.archive === (archive === '1')),
    )
    // The rows are built after paging, so `rowOf` runs only for the projects on the page asked
    // for.
    const page = pageOf(found, query)
    return { ...page, data: page.data.map(rowOf) }
  },

  'POST /teamwork/template/process/list': ({ body }: Call<{ regionLst: (number | string)[] }>): PageOfRows<ProcessTemplate> =>
    pageOf(
      plansIn(body.regionLst.map(Number)).map(({ id, name }) => ({ id, name })),
      body,
    ),

  'POST /teamwork/project/create': ({ body, user }: Call<ProcessForm & { communityId: number }>) => {
    create(body, communityById(body.communityId), user)
  },

  'POST /teamwork/project/community/create': ({ body, user }: Call<ProcessForm & ProcessCommunity>) => {
    if (!body.communityName) fail('请输入小区名称')
    if (!body.provId || !body.cityId || !body.regionId) fail('请选择地区')
    // Called only for its failure. `create` looks the plan up again, but by then the community
    // would already be registered, and an invalid template would leave it behind without a
    // project.
    planOf(body.templateId)
    create(body, registerCommunity({ ...body, addrInfo: body.address }, user), user)
  },

  'GET /teamwork/project/stages/detail': ({ query }) => treeOf(processByCode(query.projectCode)),

  'POST /teamwork/project/stages/change': ({ body }: Call<StageNodeChange>) => {
    const node = nodeIn(nodesOf(processByCode(body.projectCode).stages), body.stageCode)
    const { status, remark, describe } = body
    // Both dates are worked out before `Object.assign` starts, so a badly formed one fails with
    // the node unchanged. An empty time clears its date.
    Object.assign(node, { status, remark, nodeDescribe: describe, startDate: dayOf(body.startTime), finishDate: dayOf(body.endTime) })
  },

  'GET /teamwork/node/template/list': ({ query }): NodeTemplate[] => {
    // Collects the sections of all projects on this process, because `parentId` comes without a
    // project code.
    const sections = processProjects
      .filter(({ processId }) => processId === Number(query.processId))
      .flatMap(({ stages }) => sectionsOf(stages))
    // Node plans are tied to a section by its title, so the id is first translated into titles.
    const headings = sections.filter(({ nodeId }) => nodeId === Number(query.parentId)).map(({ nodeTitle }) => nodeTitle)
    return nodePlans.filter(({ section }) => headings.includes(section)).map(({ id, name }) => ({ id, name }))
  },

  'POST /teamwork/task/stage/create': ({ body }: Call<NewStageNode>) => {
    const section =
      sectionsOf(processByCode(body.projectCode).stages).find(({ nodeId }) => nodeId === body.parentNodeId) ?? fail('阶段不存在')
    if (!body.name) fail('请输入节点名称')
    // A section without children gets its list here. The assignment stores it on the section, so
    // the splice below reaches the project.
    const nodes = (section.childNodes ??= [])
    // The new node goes right after `preStageCode`: if that is at index 1, the node is inserted at
    // index 2. With no such code, or an unknown one, the index is -1 and the node goes to the
    // front.
    const before = body.preStageCode ? nodes.findIndex(({ code }) => code === body.preStageCode) : -1
    nodes.splice(before + 1, 0, newNode(freshCode('JD'), body.name))
  },

  'POST /teamwork/task/stage/delete': ({ body }) => {
    // The search runs first so that an unknown code fails instead of passing through the loop
    // without effect.
    const { code } = nodeIn(allNodes(), body.stageCode)
    for (const section of processProjects.flatMap(({ stages }) => sectionsOf(stages)))
      section.childNodes = section.childNodes?.filter((node) => node.code !== code)
  },

  'POST /teamwork/file/relate': ({ body }: Call<{ code: string; projectCode: string; fileInfos: NodeFileInfo[] }>) => {
    const node = nodeIn(nodesOf(processByCode(body.projectCode).stages), body.code)
    const related = body.fileInfos.map(({ fileName, url }): StageNodeFile => {
      // The ending comes from the file name if it has one, otherwise from the URL: "plan.pdf"
      // gives "pdf". If neither ends in a dot and word characters, it stays undefined.
      const ending = [fileName, url].map((name) => /\.(\w+)$/.exec(name)?.[1]).find(Boolean)
      // The file and its link to the node get separate codes. Releasing a file goes by the link
      // code.
      return { code: freshCode('WJ'), title: fileName, extension: ending, fileUrl: url, sourceLinkCode: freshCode('GL') }
    })
    node.files = [...(node.files ?? []), ...related]
  },

  'POST /teamwork/file/release': ({ body }) => {
    // Only the link code is sent, so the node is found through its files. Afterwards the file is
    // taken from that node alone.
    const node = allNodes().find(({ files }) => files?.some(({ sourceLinkCode }) => sourceLinkCode === body.linkCode)) ?? fail('文件不存在')
    node.files = node.files!.filter(({ sourceLinkCode }) => sourceLinkCode !== body.linkCode)
  },
})
