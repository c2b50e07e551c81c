import { computed, ref, watch } from 'vue'
import type { SurveyQuestion } from '@/common/api/wjSheet'

/** Shows questions one at a time. Each answer may show or hide other questions. */
export function useQuestionPages(questions: () => SurveyQuestion[]) {
  const index = ref(0)
  const current = computed<SurveyQuestion | undefined>(() => questions()[index.value])
  const isLast = computed(() => index.value >= questions().length - 1)
  const turnTo = (place: number) => void (index.value = Math.max(0, Math.min(place, questions().length - 1)))

  /**
   * Stays at a question when the list changes. If the question has disappeared, shows the question that is now at the same position,
   * or else the last question.
   */
  function stayAt(question?: SurveyQuestion): void {
    const place = questions().findIndex(({ code }) => code === question?.code)
    turnTo(place < 0 ? index.value : place)
  }
  watch(questions, (_, before) => stayAt(before[index.value]), { flush: 'sync' })

  return { current, isFirst: computed(() => index.value === 0), isLast, stayAt, turn: (by: 1 | -1) => turnTo(index.value + by) }
}
