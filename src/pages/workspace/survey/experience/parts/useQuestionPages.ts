import { computed, ref, watch } from 'vue'
import type { SurveyQuestion } from '@/common/api/wjSheet'

/** Leads through questions that are shown one at a time, while the answers make some of them come and go. */
export function useQuestionPages(questions: () => SurveyQuestion[]) {
  const index = ref(0)
  const current = computed<SurveyQuestion | undefined>(() => questions()[index.value])
  const isLast = computed(() => index.value >= questions().length - 1)
  const turnTo = (place: number) => void (index.value = Math.max(0, Math.min(place, questions().length - 1)))

  /** Where the question has gone, the next one takes its place. */
  function stayAt(question?: SurveyQuestion): void {
    const place = questions().findIndex(({ code }) => code === question?.code)
    turnTo(place < 0 ? index.value : place)
  }
  watch(questions, (_, before) => stayAt(before[index.value]), { flush: 'sync' })

  return { current, isFirst: computed(() => index.value === 0), isLast, stayAt, turn: (by: 1 | -1) => turnTo(index.value + by) }
}
