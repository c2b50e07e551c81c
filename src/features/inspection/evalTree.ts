import { alike } from '@/common/utils/copy'

// The trees of check items and places come from several requests, whose responses use different names for the same fields.

export interface EvalTreeNode {
  assignDataCode?: string
  code?: string
  value?: string
  assignDataName?: string
  name?: string
  text?: string
  pointName?: string
  subNodes?: EvalTreeNode[] | null
  subList?: EvalTreeNode[] | null
  children?: EvalTreeNode[] | null
  childNodes?: EvalTreeNode[] | null
}

export const nodeCode = ({ assignDataCode, code, value }: EvalTreeNode): string => assignDataCode || code || value || ''
export const nodeName = ({ assignDataName, name, text, pointName }: EvalTreeNode): string =>
  assignDataName || name || text || pointName || ''

export function nodeChildren<Node extends EvalTreeNode>({ subNodes, subList, children, childNodes }: Node): Node[] {
  return (subNodes ?? subList ?? children ?? childNodes ?? []) as Node[]
}

/** Returns the nodes from the top down to the first node with the code; empty if no node has the code. */
export function findEvalTreePath<Node extends EvalTreeNode>(tree: Node[] | null | undefined, code: string | undefined): Node[] {
  if (!code) return []
  for (const node of tree ?? []) {
    if (!node) continue
    if (alike(nodeCode(node), code)) return [node]
    const below = findEvalTreePath(nodeChildren(node), code)
    if (below.length) return [node, ...below]
  }
  return []
}

/**
 * Returns the name for a photo's watermark: the name of the item just below the top item, however deep the checked item lies. For a
 * top item, returns its own name. `otherwise`: text to return if the name is missing.
 */
export function getEvalWatermarkItemName(tree: EvalTreeNode[] | null | undefined, code: string | undefined, otherwise = ''): string {
  const [top, second] = findEvalTreePath(tree, code)
  const named = second ?? top
  return (named && nodeName(named)) || otherwise
}
