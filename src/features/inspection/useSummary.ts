import { computed, ref } from 'vue'
import type { GatherDetail } from '@/common/api/evalSummaries'
import { useRecordForm } from '@/mixins/useRecordForm'
import { useBusy } from '@/runtime'

interface SummarySource {
  load: () => Promise<{ data: GatherDetail | null }>
  /** The text that the server writes from what was found. */
  generate: () => Promise<{ data: string | null }>
}

/** A summary that an inspector writes: open to writing until there is one, and then once `isEditing`. */
export function useSummary({ load: ask, generate }: SummarySource) {
  const blank = () => ({ gatherContent: '', gatherUserName: '', gatherDoneTime: '', hasUpdate: false })
  const { form, state, load, save } = useRecordForm({
    blank,
    load: async () => {
      const { data } = await ask()
      const { gatherContent, gatherUserName, gatherDoneTime, hasUpdate } = data ?? {}
      return { data: { gatherContent: gatherContent ?? '', gatherUserName: gatherUserName ?? '', gatherDoneTime: gatherDoneTime ?? '', hasUpdate: Boolean(hasUpdate) } }
    },
  })
  const busy = useBusy()
  const isEditing = ref(false)
  const canWrite = computed(() => isEditing.value || !form.hasUpdate)

  /** Puts the server's text in place of what is there; nothing is stored yet. Answers whether it came. */
  async function rewrite(): Promise<boolean> {
    const overlay = busy()
    try {
      form.gatherContent = (await generate()).data ?? ''
      return true
    } catch {
      return false
    } finally {
      overlay.end()
    }
  }

  return { form, state, load, save, isEditing, canWrite, rewrite }
}
