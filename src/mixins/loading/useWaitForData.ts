import { onScopeDispose, type Ref, watch } from 'vue'
import { beginQuietly, endSilence, useBusy } from '@/runtime'
import type { RecordState } from './recordState'

/** Longest time in ms that a tap waits for its data, a second try included. */
const patience = 15_000

/** Data that `usePartData` loads, or another loader with the same fields. */
interface Part {
  state: Readonly<Ref<RecordState>>
  load: () => Promise<unknown>
  /** Sends further requests if the present one gets too old. */
  hurry?: () => void
}

const isLost = ({ state }: Part) => typeof state.value === 'object' && Boolean(state.value.isLost)

const endOfLoad = (state: Part['state']) =>
  new Promise<void>((resolve) => {
    const stop = watch(state, () => {
      stop()
      resolve()
    })
  })

async function getResponse(part: Part) {
  if (part.state.value === 'loading') {
    part.hurry?.()
    await endOfLoad(part.state)
  }
  if (isLost(part)) await beginQuietly(part.load)
}

/**
 * Returns a function that lets a tap wait for data on which its effect depends. An overlay covers the page while the data is loading,
 * for 15 seconds at most and no longer than the page is open. A request that is lost or too old is sent again. The function
 * returns false if data is still missing and a further try may help: the caller then decides whether the tap goes on. Otherwise it
 * returns true, also if the server has refused the data.
 */
export function useWaitForData() {
  const busy = useBusy()
  let stopWaiting = () => {}
  onScopeDispose(() => stopWaiting())

  return async (...parts: Part[]): Promise<boolean> => {
    // Lets the overlay show even if another load is still running quietly.
    endSilence()
    const overlay = busy('', { sparesArrow: true })
    const stopped = new Promise<void>((resolve) => (stopWaiting = resolve))
    const timer = setTimeout(stopWaiting, patience)
    await Promise.race([stopped, Promise.all(parts.map(getResponse))])
    clearTimeout(timer)
    overlay.end()
    return parts.every((part) => part.state.value !== 'loading' && !isLost(part))
  }
}
