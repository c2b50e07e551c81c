import { computed, nextTick, type Ref, shallowRef, watch } from 'vue'
import { useLevels } from '@/mixins/between/useLevels'
import { type EvalTreeNode, findEvalTreePath, getEvalWatermarkItemName, nodeChildren, nodeCode, nodeName } from './evalTree'

/**
 * Lets the user walk through the check items of a place on one page. A group opens at the top of the page. Going back leads from any
 * depth to the top level, at its earlier scroll position. If the tree loads again, the open group shows the new data. `element`: any
 * element that the page shows at all levels.
 */
export function useItemTree<Node extends EvalTreeNode>(element: Readonly<Ref<HTMLElement | null | undefined>>) {
  const tree = shallowRef<Node[]>([])
  const { level: opened, down: open, swipes } = useLevels<Node | undefined>(undefined, { toTop: true })
  const group = computed(() => opened.value && (findEvalTreePath(tree.value, nodeCode(opened.value)).pop() ?? opened.value))

  let leftAt = 0
  watch(opened, async (now, before) => {
    const area = element.value?.closest('[data-page-scroll]')
    if (!before) leftAt = area?.scrollTop ?? 0
    await nextTick()
    area?.scrollTo(0, now ? 0 : leftAt)
  })

  return {
    /** Check items of the top level. Set them after each load. */
    tree,
    /** The open group. Undefined: the page shows the top level. */
    group,
    shown: computed(() => (group.value ? nodeChildren(group.value) : tree.value)),
    open,
    /** Returns the name that the camera prints for one of the shown nodes. */
    watermarkName: (node: Node) =>
      (group.value && nodeName(group.value)) || getEvalWatermarkItemName(tree.value, nodeCode(node), nodeName(node)),
    swipes,
  }
}
