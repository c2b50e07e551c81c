export interface TreeNode {
  text: string
  value: string
  /** Only where there are any. */
  children?: this[]
}

export interface TreePickerProps<Node extends TreeNode> {
  title?: string
  tree: Node[]
  /** The value of the node that was chosen before. */
  chosen?: string
  /** Offers to find a node by what is written along the way to it. */
  search?: boolean
  /** Offers to add a node: gets those above the level in view, and answers the tree with the new one, or nothing. */
  add?: { text: string; run: (above: Node[]) => Promise<Node[] | undefined> }
}

/** Every way down to a node that has none below it. */
export const waysDown = <Node extends TreeNode>(tree: Node[], above: Node[] = []): Node[][] =>
  tree.reduce<Node[][]>(
    (ways, node) => ways.concat(node.children?.length ? waysDown(node.children, [...above, node]) : [[...above, node]]),
    [],
  )
