import { openPopup } from '@/runtime'
import type { TreeNode, TreePickerProps } from './treeNodes'

/** Lets the user choose a node without children. Returns all nodes from the root down to this node. undefined: nothing was chosen. */
export const pickInTree = <Node extends TreeNode>(props: TreePickerProps<Node>) =>
  openPopup(() => import('./tree-picker.vue'), props as unknown as TreePickerProps<TreeNode>, undefined) as Promise<Node[] | undefined>
