import { computed, ref, watch } from 'vue'
import type { GatherDetail } from '@/common/api/evalSummaries'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { ask, useBusy, useOnTop } from '@/runtime'

interface SummarySource {
  load: () => Promise<{ data: GatherDetail | null }>
  /** Loads the text that the server writes from the results. */
  generate: () => Promise<{ data: string | null }>
}

/** Loads and saves a summary that an inspector writes. Once a summary is stored, the user can write only while `isEditing` is true. */
export function useSummary({ load: loadStored, generate }: SummarySource) {
  const blank = () => ({ gatherContent: '', gatherUserName: '', gatherDoneTime: '', hasUpdate: false })
  /** Summary as the server has it, without the text that the user is writing. */
  const storedText = ref('')
  const { form, state, load, save, wroteAnew } = useRecordForm({
    blank,
    load: async () => {
      const { data } = await loadStored()
      const { gatherContent, gatherUserName, gatherDoneTime, hasUpdate } = data ?? {}
      storedText.value = gatherContent ?? ''
      return {
        data: {
          gatherContent: storedText.value,
          gatherUserName: gatherUserName ?? '',
          gatherDoneTime: gatherDoneTime ?? '',
          hasUpdate: Boolean(hasUpdate),
        },
      }
    },
    mergeRules: { gatherContent: 'lines' },
  })
  const busy = useBusy()
  const isOnTop = useOnTop()
  const isEditing = ref(false)
  const canWrite = computed(() => isEditing.value || !form.hasUpdate)
  // If a colleague stores a summary while this user is still writing, the text field stays open: the unsaved text must not look like
  // the stored summary.
  watch(
    () => form.hasUpdate,
    () => form.gatherContent !== storedText.value && (isEditing.value = true),
  )

  /** Replaces the text by one that the server writes, if the user agrees. The new text is not saved yet. */
  async function reset(): Promise<void> {
    const answer = await ask({
      content: '重置将会根据查验描述自动生成,且会覆盖当前汇总的内容',
      confirmText: '确认',
      closeOnClickOutside: true,
    })
    if (answer !== 'confirm') return
    const overlay = busy()
    const written = await generate()
      .catch(() => undefined)
      .finally(overlay.end)
    if (written) {
      form.gatherContent = written.data ?? ''
      wroteAnew('gatherContent')
      // The request client has told the user the reason. The text stays, and the question opens again.
    } else if (isOnTop()) return reset()
  }

  return { form, storedText, state, load, save, isEditing, canWrite, reset }
}
