import { computed } from 'vue'
import { getProjectStages, type ProjectStages } from '@/common/api/processes'
import { type Change, useChange } from '@/mixins/saving/useChange'
import { useRecord } from '@/mixins/loading/useRecord'

/** The tree of a project, and changes of it: whatever changes, the tree is loaded again before anything else can. */
export function useProcess(projectCode: string) {
  const { record, state, load } = useRecord(() => getProjectStages(projectCode))
  const { change } = useChange()

  return {
    projectCode,
    /** Undefined for a project without any stages. */
    tree: computed(() => (record.value?.childNodes ? record.value : undefined)),
    communityId: computed(() => record.value?.communityId),
    state,
    load,
    /** As the server has it now. */
    treeNow: async (): Promise<ProjectStages | null> => (await getProjectStages(projectCode)).data,

    changeTree: <Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found>) => change({ ...options, reload: load }),
  }
}

export type Process = ReturnType<typeof useProcess>
