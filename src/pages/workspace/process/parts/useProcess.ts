import { computed } from 'vue'
import { getProjectStages, type ProjectStages } from '@/common/api/processes'
import { type Change, useChange } from '@/mixins/saving/useChange'
import { useRecord } from '@/mixins/loading/useRecord'

/** Loads the tree of a project and changes it. After each change the tree loads again, before another change can start. */
export function useProcess(projectCode: string) {
  const { record, state, load } = useRecord(() => getProjectStages(projectCode))
  const { change } = useChange()

  return {
    projectCode,
    /** Undefined until the project has loaded, and if its record has no `childNodes`. */
    tree: computed(() => (record.value?.childNodes ? record.value : undefined)),
    communityId: computed(() => record.value?.communityId),
    state,
    load,
    treeNow: async (): Promise<ProjectStages | null> => (await getProjectStages(projectCode)).data,

    changeTree: <Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found>) => change({ ...options, reload: load }),
  }
}

export type Process = ReturnType<typeof useProcess>
