import type { ProjectItemNode, ReimburseProject } from '@/common/api/reimbursement'

/** A settlement project, with the step to which the costs belong. */
export interface ProjectNodeSelection {
  project: ReimburseProject
  node: ProjectItemNode
  relatedActivity: { name: string; code: string; type: number | string } | null
}

/** Returns the activity that a step refers to, or null. */
export function relatedActivityOf({ basicConfig }: ProjectItemNode): ProjectNodeSelection['relatedActivity'] {
  if (!basicConfig?.relateActivity) return null
  const { activityName: name = '', activityCode: code = '', activityType: type = '' } = basicConfig
  return { name, code, type }
}
