import type { ProjectItemNode, ReimburseCategory, ReimburseProject } from '@/common/api/reimbursement'
import type { ExpandAmountApply } from '@/common/api/settle'
import { collection } from '../../collection'
import { fail } from '../../service'
import { now } from '../../time'
import { communities } from '../communities/communities'
import { inspectionProjects } from '../inspection/projects'
import { meetings } from '../meetings/activities'
import { isRunning, type Activity } from '../meetings/meeting'
import { surveys } from '../surveys/surveys'
import { partnerProjects } from './partnerProjects'

/** Kinds of projects for which service staff may claim costs. */
export const claimCategories: Required<ReimburseCategory>[] = [
  { value: 1000, label: '业主大会', desc: '选票印制、会场布置、上门收票等费用' },
  { value: 1001, label: '问卷调查', desc: '入户走访、资料印制等费用' },
  { value: 1002, label: '评估考核', desc: '现场评估、检测用品等费用' },
  { value: 1003, label: '其他费用', desc: '结算项目各个流程中产生的费用' },
]

/** A step of a settlement project that costs can belong to. */
export interface ProjectNode extends ProjectItemNode {
  projectCode: string
}

const steps = ['项目启动会', '物料印制与运送', '上门服务', '现场唱票与计票', '结果公示与资料归档']
/** Names of 24 steps: twelve buildings, each visited twice. */
const visits = Array.from({ length: 24 }, (_, index) => `${Math.floor(index / 2) + 1} 幢${index % 2 ? '补访' : '上门收票'}`)

/** Steps of the settlement projects. JS1004 has 25; a project whose amounts haven't been computed yet has none. */
export const projectNodes = collection<ProjectNode>(() =>
  partnerProjects
    .filter(({ events }) => events.length)
    .flatMap(({ code: projectCode, events }) =>
      (events.length > 10 ? [...visits, '资料归档'] : steps).map((projectItemNodeName, index) => ({
        projectCode,
        projectItemNodeCode: `${projectCode}-N${index + 1}`,
        projectItemNodeName,
        basicConfig: activityOf(projectCode, projectItemNodeName),
      })),
    ),
)

/** Returns the activity of a step, if there is one. One step belongs to an activity, another step only names its activity. */
function activityOf(projectCode: string, step: string): ProjectItemNode['basicConfig'] {
  const { code: activityCode, title: activityName } = meetings[0]
  if (projectCode !== 'JS1001' || !['上门服务', '现场唱票与计票'].includes(step)) return null
  return { relateActivity: step === '上门服务', activityName, activityCode, activityType: 1000 }
}

interface Named extends Pick<Activity, 'code' | 'title' | 'startDate' | 'endDate'> {
  communityId: number | null
}

function activity({ code, title, startDate, endDate, communityId }: Named): ReimburseProject {
  const community = communities.find((known) => known.communityId === communityId)
  return {
    projectCode: code,
    projectName: title,
    startTime: startDate.slice(0, 10),
    endTime: endDate.slice(0, 10),
    communityName: community?.name,
    orgName: community?.agentName,
  }
}

/** 1 to come, 2 under way, 3 over. */
const statusOf = (times: Pick<Activity, 'startDate' | 'endDate'>) => (isRunning(times) ? 2 : now() < times.startDate ? 1 : 3)

/** Projects by category. The state of an activity comes in another field for each category. Settlement projects have no state. */
const listed: Record<number, () => ReimburseProject[]> = {
  1000: () => meetings.filter(({ draftStatus }) => !draftStatus).map((meeting) => ({ ...activity(meeting), status: statusOf(meeting) })),
  1001: () =>
    surveys
      .filter(({ published }) => published)
      .map((survey) => ({ ...activity(survey), statusText: ['', '未开始', '调查进行中', '已结束'][statusOf(survey)] })),
  1002: () =>
    inspectionProjects
      .filter(({ assignType }) => assignType === 2)
      .map(({ assignCode: code, assignName: title, startTime: startDate, endTime: endDate, communityId }) => ({
        ...activity({ code, title, startDate, endDate, communityId }),
        projectStatus: String(statusOf({ startDate, endDate })),
      })),
  1003: () =>
    partnerProjects.map(({ code, name, date: startTime }) => ({
      projectCode: code,
      projectName: name,
      startTime,
      communityName: communities.find((community) => name.startsWith(community.name))?.name,
    })),
}

export const claimedProjects = (category: unknown): ReimburseProject[] => listed[Number(category)]?.() ?? []

/** Returns the names that a claim shows: of the activity and its community, or of the settlement project and its step. */
export function claimedFor({ reimburseCategory, activityCode }: Pick<ExpandAmountApply, 'reimburseCategory' | 'activityCode'>) {
  const node = projectNodes.find(({ projectItemNodeCode }) => projectItemNodeCode === activityCode)
  const project = claimedProjects(node ? 1003 : reimburseCategory).find(
    ({ projectCode }) => projectCode === (node?.projectCode ?? activityCode),
  )
  const { projectName, communityName } = project ?? fail('活动不存在')
  return node ? { projectName, projectItemName: node.projectItemNodeName } : { activityName: projectName, communityName }
}
