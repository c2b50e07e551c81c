export interface TreeNode {
  text: string
  value: string
  /** Left out for a node without children. */
  children?: this[]
}

export interface TreePickerProps<Node extends TreeNode> {
  title?: string
  tree: Node[]
  /** The value of the node that was chosen before. */
  chosen?: string
  /** Offers a search by the text of a node and the texts of the nodes above. */
  search?: boolean
  /** Offers to add a node. `run` gets the nodes above the level in view, and returns the tree with the new node, or undefined. */
  add?: { text: string; run: (above: Node[]) => Promise<Node[] | undefined> }
}

/** Returns the way from the root to each node without children. */
export const waysDown = <Node extends TreeNode>(tree: Node[], above: Node[] = []): Node[][] =>
  tree.reduce<Node[][]>(
    (ways, node) => ways.concat(node.children?.length ? waysDown(node.children, [...above, node]) : [[...above, node]]),
    [],
  )
