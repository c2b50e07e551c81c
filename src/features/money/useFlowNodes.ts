import { ref } from 'vue'
import { listExpandProjectItems, type ProjectItemNode } from '@/common/api/reimbursement'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { openPopup, toast } from '@/runtime'

/**
 * Asks for a step of a settlement project. Steps that arrive when another project is meant are not shown: money would go
 * to a project that nobody sees.
 */
export function useFlowNodes(isMeant: (projectCode: string) => boolean, chosen: (node: ProjectItemNode) => void) {
  /** The step that was marked last, whether or not it was confirmed. */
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
