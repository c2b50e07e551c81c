import { ref } from 'vue'
import { listExpandProjectItems, type ProjectItemNode } from '@/common/api/reimbursement'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { openPopup, toast } from '@/runtime'

/**
 * Lets the user choose a step of a settlement project. If `isMeant` returns false, the user has chosen another project while the steps
 * were loading. The steps then don't show, because the costs would go to the wrong project.
 */
export function useFlowNodes(isMeant: (projectCode: string) => boolean, chosen: (node: ProjectItemNode) => void) {
  /** Code of the step to mark when the sheet opens. A tap on a step changes this code, even if the user doesn't confirm the step. */
  const activeFlowCode = ref('')

  const chooseFlowNode = useLoadAndOpen(listExpandProjectItems, async ({ data: nodes }, projectCode) => {
    if (!isMeant(projectCode)) return
    if (!nodes?.length) return void toast('暂无流程节点')
    const mark = (code: string) => (activeFlowCode.value = code)
    const { projectItemNodeCode } = nodes.find((node) => node.projectItemNodeCode === activeFlowCode.value) ?? nodes[0]
    mark(projectItemNodeCode)
    const node = await openPopup(() => import('./flow-node-popup.vue'), { nodes, marked: projectItemNodeCode, onMark: mark }, undefined)
    if (node) chosen(node)
  })

  return { activeFlowCode, chooseFlowNode }
}
