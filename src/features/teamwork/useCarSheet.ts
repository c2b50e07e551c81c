import { type Change, useChange } from '@/mixins/saving/useChange'
import { usePageTimer } from '@/runtime'

/** The toast of success is read before the sheet closes. */
const readMs = 1500

/** For the sheets in which a car is taken and given back: gives what sends them and then closes them. */
export function useCarSheet(reload: () => Promise<unknown>, close: () => void) {
  const { change } = useChange()
  const wait = usePageTimer()

  return async <Sent, Answer, Found>(options: Change<Sent, Answer, Found>) => {
    const isDone = await change({ ...options, busy: '提交中...', reload, reloadIn: readMs })
    if (isDone) wait(close, readMs)
  }
}
