import type { EvalAssignInfo } from '@/common/api/evalProjects'
import { navigateTo } from '@/runtime'
import {
  evalCurrentProjectAssignType,
  evalCurrentProjectEvalType,
  evalGovCurrentPoint,
  evalGovProjectInfo,
  workspacePropertySupervisionProjectInfo,
  workspaceSupervisionProjectInfo,
} from './flowKeys'

/** Opens the first page of a project's flow, and stores the data that the page reads. Some supervisions have no such page. */
export async function startProject(project: EvalAssignInfo): Promise<void> {
  const { assignCode: code = '', assignName: title, communityId: id, communityName: name } = project
  const assignType = Number(project.assignType) || 1
  const evalType = Number(project.evalType)
  evalCurrentProjectAssignType.put(assignType)
  evalCurrentProjectEvalType.put(project.evalType)

  if (assignType === 3) {
    if (evalType === 31) {
      workspaceSupervisionProjectInfo.put(project)
      await navigateTo('/pages/workspace/monitor/supervision/check-list/index', { code })
    } else if (evalType === 30) {
      workspacePropertySupervisionProjectInfo.put(project)
      await navigateTo('/pages/workspace/monitor/property-supervision/check-list/index', { code })
    }
  } else if (assignType === 2 && evalType === 21) {
    evalGovProjectInfo.put(project)
    await navigateTo('/pages/workspace/eval/pat/modules/evalGovInit', { itemid: 6, code, title })
  } else if (assignType === 2 && evalType === 20) {
    evalGovProjectInfo.put(project)
    evalGovCurrentPoint.put({ pointName: name, pointCode: null })
    await navigateTo('/pages/workspace/eval/pat/gov/cycleSelectPage', { code, id, title: name })
  } else if (evalType === 12) {
    evalGovProjectInfo.put(project)
    await navigateTo('/pages/workspace/eval/pat/modules/evalGovInit', { itemid: 7, code, title })
  } else {
    await navigateTo('/pages/workspace/eval/pat/modules/evalPreInit', { code, id, title, name })
  }
}
