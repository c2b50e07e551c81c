import { sayFailure } from '@/common/utils/requestFailures'
import { useLatest, useOnTop } from '@/runtime'

/**
 * For a tap that loads something and then opens it: a page, a sheet, a picture. Without an answer nothing opens, nor when
 * the user has tapped again or gone on to another page meanwhile.
 */
export function useLoadAndOpen<Question extends unknown[], Loaded>(
  load: (...question: Question) => Promise<Loaded>,
  open: (loaded: Loaded, ...question: Question) => unknown,
) {
  const begin = useLatest()
  const isOnTop = useOnTop()

  return async (...question: Question): Promise<void> => {
    const stands = begin()
    const answer = await load(...question).then((loaded) => ({ loaded }), sayFailure)
    if (answer && stands() && isOnTop()) await open(answer.loaded, ...question)
  }
}
