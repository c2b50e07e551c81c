import { sayFailure } from '@/common/utils/requestFailures'
import { endSilence, useLatest, useLatestBusy, useOnTop } from '@/runtime'

/**
 * For a tap that loads something and then opens it: a page, a sheet, a picture. An overlay lies over the page meanwhile; an
 * answer that is there already needs none, and shows none. Without an answer nothing opens, nor when the user has tapped again
 * or gone on to another page meanwhile.
 */
export function useLoadAndOpen<Question extends unknown[], Loaded>(
  load: (...question: Question) => Promise<Loaded>,
  open: (loaded: Loaded, ...question: Question) => unknown,
  {
    busy: text = '',
  }: {
    /** The overlay's text. false: none, where nobody has tapped, or the load asks the user something and lays its own before. */
    busy?: string | false
  } = {},
) {
  const begin = useLatest()
  const busy = useLatestBusy()
  const isOnTop = useOnTop()

  return async (...question: Question): Promise<void> => {
    const isLatest = begin()
    // What still runs quietly, perhaps for a page that was left, would keep the overlay away, and take this load along as it ends.
    if (text !== false) endSilence()
    const overlay = text === false ? undefined : busy(text)
    const loadAnswer = async () => ({ loaded: await load(...question) })
    const answer = await loadAnswer().catch(sayFailure)
    overlay?.end()
    if (answer && isLatest() && isOnTop()) await open(answer.loaded, ...question)
  }
}
