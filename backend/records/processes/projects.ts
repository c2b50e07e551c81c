/*
 * Keeps the process projects and turns them into the list rows and stage trees of the API. Apart
 * from LC1001, whose tree is written by hand, projects are made from a template: `stagesOf` builds
 * an untouched tree, then `project` sets the state and dates of its nodes. Progress and the
 * current node aren't stored, since `rowOf` works them out from the nodes. The collection's
 * callback uses constants declared further down, so it must not run before the module has finished
 * loading.
 */
import type { ProcessProject, ProcessStage, ProjectStages, StageNode, StageSection } from '@/common/api/processes'
import { collection } from '../../collection'
import { fail } from '../../service'
import { date } from '../../time'
import { communities, distantCommunity, mainCommunity, secondCommunity, thirdCommunity } from '../communities/communities'
import { fullProcess } from './fullProcess'
import { processPlans, type StagePlan } from './templates'

/** A project with the tree of its stages, sections and nodes. */
interface ProcessRecord extends Pick<ProcessProject, 'code' | 'name' | 'createOpName' | 'archive'> {
  /**
   * Missing for a project that isn't tied to one community; `rowOf` then gives null as the
   * community.
   */
  communityId?: number
  /** Id of the template from which the project was made. */
  processId: number
  startLine: string
  description: string
  /**
   * The only place where the state of the nodes is kept. `rowOf` and `treeOf` both read it.
   */
  stages: ProcessStage[]
}

const archived = ['第三届业主委员会换届选举', '外墙渗漏专项维修', '北区承接查验', '二次供水改造']

/**
 * `planId` is the id of a template, and `done` is the number of finished nodes. The generated
 * entries cycle through communities 3001 to 3014: index 1 gives 3004, index 5 gives 3002, and
 * index 14 gives 3001 again. Their `done` stays below 8 while template 7002 has 10 nodes, so each
 * still has a node in progress.
 */
const others: [name: string, communityId: number | undefined, planId: number, done: number][] = [
  // The cards cut names of communities after 7 characters: the first name just fits. The second community has no picture, and the
  // third project has no community.
  ['金水湾业主委员会换届', 3008, 7001, 5],
  ['3 幢外墙渗漏维修', 3010, 7002, 0],
  ['跨小区消防设施联合整治（湖墅南路沿线三个小区与滨河商业街区）', undefined, 7002, 3],
  ['二期承接查验', secondCommunity.communityId, 7003, 8],
  ['电梯更新改造', thirdCommunity.communityId, 7002, 4],
  ['首届业主大会筹备', distantCommunity.communityId, 7001, 2],
  ...[
    '屋面防水翻新',
    '地下车库照明改造',
    '道闸系统更换',
    '儿童游乐区翻修',
    '污水管网疏通',
    '监控系统升级',
    '电动自行车充电棚',
    '绿化补种',
    '消防水泵大修',
    '单元门更换',
    '健身步道铺设',
    '雨水花园建设',
    '信报箱更新',
    '楼道粉刷',
    '垃圾房改造',
    '门岗重建',
  ].map((name, index): [string, number, number, number] => [name, 3001 + ((index * 3) % 14), 7002, index % 8]),
]

/**
 * Codes follow from the position in the lists: `others` starts at LC1002 and `archived` at LC901.
 * Inserting a name in the middle shifts the codes after it.
 */
export const processProjects = collection<ProcessRecord>(() => [
  {
    code: 'LC1001',
    name: '锦绣江南花园三期第四届业主委员会换届',
    communityId: mainCommunity.communityId,
    createOpName: '沈嘉宁',
    archive: false,
    processId: 7001,
    startLine: date(-40),
    description: '',
    stages: fullProcess(),
  },
  ...others.map(([name, communityId, planId, done], index) => project(1002 + index, name, communityId, planId, done)),
  ...archived.map((name, index) => ({ ...project(901 + index, name, 3001 + index, 7002, Infinity), archive: true })),
])

/**
 * Makes a project in which the first `done` nodes are finished, the next one is in progress and
 * the rest haven't started.
 */
function project(number: number, name: string, communityId: number | undefined, planId: number, done: number): ProcessRecord {
  // The id must exist among the templates, because there is no fallback before `plan.stages` is
  // read.
  const plan = processPlans.find(({ id }) => id === planId)!
  const stages = stagesOf(`LC${number}`, plan.stages)
  // `nodesOf` returns the node objects of the tree itself, in tree order, so assigning to them
  // changes `stages`.
  nodesOf(stages).forEach((node, index) => {
    // Nodes start 9 days apart, and the one in progress started 3 days ago. With `done` = 5, node
    // 4 runs from day -12 to -4, node 5 from -3 to 5, and node 6 from 6 to 14.
    const start = (index - done) * 9 - 3
    Object.assign(node, { status: index < done ? 3 : index === done ? 2 : 1, startDate: date(start), finishDate: date(start + 8) })
  })
  const createOpName = ['沈嘉宁', '方志平', '欧阳静怡', '顾明远'][number % 4]
  return {
    code: `LC${number}`,
    name,
    communityId,
    createOpName,
    archive: false,
    processId: planId,
    startLine: date(-30),
    description: '',
    stages,
  }
}

/** Returns the tree of a new project. */
export const stagesOf = (projectCode: string, plan: StagePlan[]): ProcessStage[] =>
  plan.map(([nodeTitle, sections], stage) => ({
    code: `${projectCode}-${stage + 1}`,
    nodeTitle,
    childNodes: sections.map(([heading, ...nodes], section) => ({
      nodeId: (stage + 1) * 100 + section + 1,
      nodeTitle: heading,
      childNodes: nodes.map((title, node) => newNode(`${projectCode}-${stage + 1}-${section + 1}-${node + 1}`, title)),
    })),
  }))

/**
 * Status 1 means not started. Each call returns a new object, which callers may change without
 * affecting other nodes.
 */
export const newNode = (code: string, nodeTitle: string): StageNode => ({
  code,
  nodeTitle,
  status: 1,
  startDate: null,
  finishDate: null,
  remark: null,
  nodeDescribe: null,
  files: null,
})

export const sectionsOf = (stages: ProcessStage[]): StageSection[] => stages.flatMap(({ childNodes }) => childNodes ?? [])
/**
 * Nodes of all stages in tree order, without copying them. Stages without sections and sections
 * without nodes add nothing.
 */
export const nodesOf = (stages: ProcessStage[]): StageNode[] => sectionsOf(stages).flatMap(({ childNodes }) => childNodes ?? [])

/**
 * Compares strictly, without converting the code. An unknown code goes to `fail`.
 */
export const processByCode = (code: unknown) => processProjects.find((known) => known.code === code) ?? fail('项目不存在')

/** Returns a project as a row of the list. Its progress is computed from its nodes. */
export function rowOf({ code, name, createOpName, archive, communityId, stages }: ProcessRecord): ProcessProject {
  // Nodes in any state count towards the total, also the unknown state 5. LC1001 has 2 finished
  // nodes out of 9, which gives 22 percent; a project without nodes gives 0 instead of a division
  // by zero.
  const nodes = nodesOf(stages)
  // The first node in tree order wins if several are in progress. LC1001 has two, and the row
  // shows the earlier one.
  const ongoing = nodes.find(({ status }) => status === 2)
  const community = communities.find((known) => known.communityId === communityId)
  return {
    code,
    name,
    createOpName,
    archive,
    community: community ? { communityName: community.name, communityImage: community.imgUrl } : null,
    schedule: nodes.length ? Math.round((nodes.filter(({ status }) => status === 3).length / nodes.length) * 100) : 0,
    ongoingNodeName: ongoing?.nodeTitle ?? '',
    nodeEndDate: ongoing?.finishDate || '暂无',
  }
}

/**
 * Hands out the stored stages, not a copy, so changing the result changes the project.
 */
export const treeOf = ({ name, processId, communityId, stages }: ProcessRecord): ProjectStages => ({
  processTitle: name,
  processId,
  communityId,
  childNodes: stages,
})
