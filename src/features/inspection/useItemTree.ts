import { computed, shallowRef } from 'vue'
import { useLevels } from '@/mixins/useLevels'
import { type EvalTreeNode, getEvalWatermarkItemName, nodeChildren, nodeCode, nodeName } from './evalTree'

/**
 * The check items of a place, which one page walks down. The way back leads to the top from any depth. A group that is open
 * when the tree loads again is found there; one further down stays as it was until it is closed.
 */
export function useItemTree<Node extends EvalTreeNode>() {
  const tree = shallowRef<Node[]>([])
  const { level: opened, down: open, swipes } = useLevels<Node | undefined>(undefined, { toTop: true })
  const group = computed(() => opened.value && (tree.value.find((node) => nodeCode(node) === nodeCode(opened.value!)) ?? opened.value))

  return {
    /** To be set with each load. */
    tree,
    /** Undefined: the top shows. */
    group,
    /** What the page shows now. */
    shown: computed(() => (group.value ? nodeChildren(group.value) : tree.value)),
    open,
    /** What the camera names for one of the nodes that show. */
    watermarkName: (node: Node) => (group.value && nodeName(group.value)) || getEvalWatermarkItemName(tree.value, nodeCode(node), nodeName(node)),
    swipes,
  }
}
