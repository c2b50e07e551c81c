import { computed } from 'vue'
import { getProjectStages, type ProjectStages, type StageNode } from '@/common/api/processes'
import { gotNoAnswer } from '@/mixins/sendOnce'
import { type Change, useChange } from '@/mixins/useChange'
import { useRecord } from '@/mixins/useRecord'
import { nodesOf } from './nodeRules'

/** The tree of a project, and changes of it: whatever changes, the tree is loaded again before anything else can. */
export function useProcess(projectCode: string) {
  /** An answer got lost, and the server may hold what the page doesn't show. */
  let mayBeOld = false
  const { record, state, load: loadTree } = useRecord(() => getProjectStages(projectCode), { take: () => (mayBeOld = false) })
  const { change, lock } = useChange()

  let latestLoad: Promise<boolean> | undefined
  const load = () => (latestLoad = loadTree())

  /** What was chosen while the last change still has to show, as photos that come from the camera, isn't lost: it waits. */
  async function lastChangeShows(): Promise<boolean> {
    if (!lock.isStale) return true
    let asked = load()
    while (!(await asked) && asked !== latestLoad) asked = latestLoad!
    return !lock.isStale
  }

  const treeNow = async (): Promise<ProjectStages | null> => (await getProjectStages(projectCode)).data

  return {
    projectCode,
    /** Undefined for a project without any stages. */
    tree: computed(() => (record.value?.childNodes ? record.value : undefined)),
    communityId: computed(() => record.value?.communityId),
    state,
    load,
    treeNow,

    /** A node is sent as a whole, so it has to be the one that the server holds. */
    async nodeNow(node: StageNode): Promise<StageNode> {
      const tree = mayBeOld ? await treeNow() : record.value
      return nodesOf(tree).find(({ code }) => code === node.code) ?? node
    },

    changeTree: async <Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found>) => (await lastChangeShows()) && change({
      ...options,
      reload: load,
      failed(failure) {
        if (!gotNoAnswer(failure)) return
        mayBeOld = true
        void load()
      },
    }),
  }
}

export type Process = ReturnType<typeof useProcess>
