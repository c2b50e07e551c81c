import { computed, ref, watch } from 'vue'
import type { GatherDetail } from '@/common/api/evalSummaries'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { ask, useBusy, useOnTop } from '@/runtime'

interface SummarySource {
  load: () => Promise<{ data: GatherDetail | null }>
  /** The text that the server writes from what was found. */
  generate: () => Promise<{ data: string | null }>
}

/** A summary that an inspector writes: open to writing until there is one, and then once `isEditing`. */
export function useSummary({ load: loadStored, generate }: SummarySource) {
  const blank = () => ({ gatherContent: '', gatherUserName: '', gatherDoneTime: '', hasUpdate: false })
  let storedText = ''
  const { form, state, load, save, wroteAnew } = useRecordForm({
    blank,
    load: async () => {
      const { data } = await loadStored()
      const { gatherContent, gatherUserName, gatherDoneTime, hasUpdate } = data ?? {}
      storedText = gatherContent ?? ''
      return {
        data: {
          gatherContent: storedText,
          gatherUserName: gatherUserName ?? '',
          gatherDoneTime: gatherDoneTime ?? '',
          hasUpdate: Boolean(hasUpdate),
        },
      }
    },
    lists: { gatherContent: 'lines' },
  })
  const busy = useBusy()
  const isOnTop = useOnTop()
  const isEditing = ref(false)
  const canWrite = computed(() => isEditing.value || !form.hasUpdate)
  // Once there is one, what is still being written isn't shown as if it were that.
  watch(
    () => form.hasUpdate,
    () => form.gatherContent !== storedText && (isEditing.value = true),
  )

  /** Puts the server's text in place of what is there, once the user agrees; nothing is stored yet. */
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
      // The request client says what went wrong; the text stays, and so does the question.
    } else if (isOnTop()) return reset()
  }

  return { form, state, load, save, isEditing, canWrite, reset }
}
