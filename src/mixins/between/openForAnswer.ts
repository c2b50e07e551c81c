import { navigateBack, navigateTo, openerEvents } from '@/runtime'

/**
 * Opens a page, and calls `taken` when the page answers with `event`. Returns the channel to the page, through which the caller can
 * send data that the page needs.
 */
export async function openForAnswer<Answer>(event: string, taken: (answer: Answer) => void, ...page: Parameters<typeof navigateTo>) {
  const { events } = await navigateTo(...page)
  events.on(event, taken)
  return events
}

/**
 * Returns the function with which the opened page answers once and goes back:
 * `const answer = useAnswerToOpener<Project>('select')`.
 */
export function useAnswerToOpener<Answer>(event: string) {
  const opener = openerEvents()
  let hasAnswered = false
  return (answer: Answer) => {
    if (hasAnswered) return
    hasAnswered = true
    opener.emit(event, answer)
    void navigateBack()
  }
}
