import { computed, nextTick, type Ref, shallowRef, watch } from 'vue'
import { useLevels } from '@/mixins/between/useLevels'
import { type EvalTreeNode, getEvalWatermarkItemName, nodeChildren, nodeCode, nodeName } from './evalTree'

/**
 * The check items of a place, which one page walks down. The way back leads to the top from any depth. A group that is open
 * when the tree loads again is found there; one further down stays as it was until it is closed. `element`, any that the page
 * shows at all levels: a group begins at the top of the page, and the way back leads to where it was opened.
 */
export function useItemTree<Node extends EvalTreeNode>(element: Readonly<Ref<HTMLElement | null | undefined>>) {
  const tree = shallowRef<Node[]>([])
  const { level: opened, down: open, swipes } = useLevels<Node | undefined>(undefined, { toTop: true })
  const group = computed(() => opened.value && (tree.value.find((node) => nodeCode(node) === nodeCode(opened.value!)) ?? opened.value))

  let leftAt = 0
  watch(opened, async (now, before) => {
    const area = element.value?.closest('[data-page-scroll]')
    if (!before) leftAt = area?.scrollTop ?? 0
    await nextTick()
    area?.scrollTo(0, now ? 0 : leftAt)
  })

  return {
    /** To be set with each load. */
    tree,
    /** Undefined: the top shows. */
    group,
    /** What the page shows now. */
    shown: computed(() => (group.value ? nodeChildren(group.value) : tree.value)),
    open,
    /** What the camera names for one of the nodes that show. */
    watermarkName: (node: Node) =>
      (group.value && nodeName(group.value)) || getEvalWatermarkItemName(tree.value, nodeCode(node), nodeName(node)),
    swipes,
  }
}
