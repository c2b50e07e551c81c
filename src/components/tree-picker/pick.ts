import { openPopup } from '@/runtime'
import type { TreeNode, TreePickerProps } from './treeNodes'

/** The way down a tree to a node that has none below it; undefined: none was chosen. */
export const pickInTree = <Node extends TreeNode>(props: TreePickerProps<Node>) =>
  openPopup(() => import('./tree-picker.vue'), props as unknown as TreePickerProps<TreeNode>, undefined) as Promise<Node[] | undefined>
