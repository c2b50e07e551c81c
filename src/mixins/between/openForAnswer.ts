import { navigateBack, navigateTo, openerEvents } from '@/runtime'

/** Opens a page that answers by this event. What it is to know beforehand goes into the channel that comes back. */
export async function openForAnswer<Answer>(event: string, taken: (answer: Answer) => void, ...page: Parameters<typeof navigateTo>) {
  const { events } = await navigateTo(...page)
  events.on(event, taken)
  return events
}

/** The other side: `const answer = useAnswerToOpener<Project>('select')` answers once and goes back. */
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
