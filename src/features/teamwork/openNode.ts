import type { TeamworkNode } from '@/common/api/teamworkProjects'
import { nodeTypes } from '@/common/api/teamworkCodes'
import { navigateTo } from '@/runtime'

/** Opens the records of a node or, for a vote node, its meeting. Does nothing for a node with `leafFlag`, which can't be opened. */
export function openNode(
  { leafFlag, type }: Pick<TeamworkNode, 'leafFlag' | 'type'>,
  values: { nodeCode: string; communityId: string | number; title: string; type?: number },
) {
  if (leafFlag) return
  const page = type === nodeTypes.vote ? 'relatePoll' : 'nodeContents'
  void navigateTo(`/pages/workspace/teamwork/items/process/${page}`, values)
}
