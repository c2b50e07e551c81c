import { mayWorkLater } from '@/common/utils/requestFailures'
import { beginQuietly, cancellableReads } from '@/runtime'

/**
 * Age in ms from which a tap no longer waits for a request alone. A request from a dead zone may hang for a minute, while a new one gets
 * its response at once.
 */
const longestWait = 8000
/** Number of further requests that a tap sends at most. */
const furtherRequests = 3

/** Starts a load for which a tap may have to wait. */
export function startLoad<Loaded>(load: () => Promise<Loaded>) {
  const { read, cancel } = cancellableReads()
  let sentAt = 0
  let underWay = 0
  /** Number of further requests that the latest tap may still send. */
  let left = 0
  let isOver = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let end!: { resolve: (loaded: Loaded) => void; reject: (failure: unknown) => void }
  const response = new Promise<Loaded>((resolve, reject) => (end = { resolve, reject }))

  function finish() {
    isOver = true
    // Another request still hangs: its timeout would show a toast long after the tap has gone on.
    if (underWay) cancel()
  }
  response.then(finish, finish)

  function send() {
    sentAt = Date.now()
    underWay++
    read(load)
      .finally(() => underWay--)
      .then(end.resolve, (failure) => {
        const mayCome = underWay > 0 && Date.now() - sentAt < longestWait
        if (!mayCome || !mayWorkLater(failure)) end.reject(failure)
      })
  }
  send()

  function sendWhenOld() {
    timer ??= setTimeout(
      () => {
        timer = undefined
        if (isOver || !left) return
        left--
        beginQuietly(send)
        sendWhenOld()
      },
      Math.max(0, sentAt + longestWait - Date.now()),
    )
  }

  return {
    /** Resolves with the first response. Rejects if the server refuses, or if a request fails while no recent one is under way. */
    response,
    /** Returns `response` for a tap. Whenever the latest request gets too old, one more is sent, up to three for each tap. */
    hurry(): Promise<Loaded> {
      left = furtherRequests
      sendWhenOld()
      return response
    },
  }
}
