import { sayFailure } from '@/common/utils/requestFailures'
import { endSilence, useLatest, useLatestBusy, useOnTop } from '@/runtime'

/**
 * Returns a function for a tap that loads data and then opens a page, a sheet or a picture. An overlay covers the page meanwhile; if
 * the data is already there, no overlay shows. Nothing opens if the load fails, or if the user has tapped again or gone on to another
 * page.
 */
export function useLoadAndOpen<Question extends unknown[], Loaded>(
  load: (...question: Question) => Promise<Loaded>,
  open: (loaded: Loaded, ...question: Question) => unknown,
  {
    busy: text = '',
  }: {
    /** Text of the overlay. false: no overlay, since there was no tap, or since `load` shows an overlay itself. */
    busy?: string | false
  } = {},
) {
  const begin = useLatest()
  const busy = useLatestBusy()
  const isOnTop = useOnTop()

  return async (...question: Question): Promise<void> => {
    const isLatest = begin()
    // Ends the silence of any other load: it would hide this overlay, too. In the silence of a look before a change, this load would
    // even count as part of the look, and be cancelled with it.
    if (text !== false) endSilence()
    const overlay = text === false ? undefined : busy(text)
    const loadAnswer = async () => ({ loaded: await load(...question) })
    const answer = await loadAnswer().catch(sayFailure)
    overlay?.end()
    if (answer && isLatest() && isOnTop()) await open(answer.loaded, ...question)
  }
}
