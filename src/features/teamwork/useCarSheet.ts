import { type Change, useChange } from '@/mixins/saving/useChange'
import { usePageTimer } from '@/runtime'

/** Time in ms for which the user can read the toast of success before the sheet closes. */
const readMs = 1500

/**
 * Returns a function that sends a change, and closes the sheet once the change is made. For the sheets in which a car is taken and
 * given back.
 */
export function useCarSheet(reload: () => Promise<unknown>, close: () => void) {
  const { change } = useChange()
  const wait = usePageTimer()

  return async <Sent, Answer, Found>(options: Change<Sent, Answer, Found>) => {
    const isDone = await change({ ...options, busy: '提交中...', reload, reloadIn: readMs })
    if (isDone) wait(close, readMs)
  }
}
