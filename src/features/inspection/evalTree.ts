import { alike } from '@/mixins/saving/copy'

// The trees of check items and places come from several services, which name the same things differently.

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

/** The nodes from the top down to the first one with that code; empty: there is none. */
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

/** What a photo's watermark names: the item just below the top one, however deep the checked item lies. */
export function getEvalWatermarkItemName(tree: EvalTreeNode[] | null | undefined, code: string | undefined, otherwise = ''): string {
  const [top, second] = findEvalTreePath(tree, code)
  const named = second ?? top
  return (named && nodeName(named)) || otherwise
}
