import type { ProjectItemNode, ReimburseProject } from '@/common/api/reimbursement'

/** A settlement project and the step of it that costs belong to. */
export interface ProjectNodeSelection {
  project: ReimburseProject
  node: ProjectItemNode
  relatedActivity: { name: string; code: string; type: number | string } | null
}

/** Some steps only name an activity, without belonging to it. */
export function relatedActivityOf({ basicConfig }: ProjectItemNode): ProjectNodeSelection['relatedActivity'] {
  if (!basicConfig?.relateActivity) return null
  const { activityName: name = '', activityCode: code = '', activityType: type = '' } = basicConfig
  return { name, code, type }
}
