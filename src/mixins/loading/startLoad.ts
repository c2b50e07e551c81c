import { beginQuietly, cancellableReads } from '@/runtime'

/**
 * Age in ms from which a tap no longer waits for a request alone. A request from a dead zone may hang for a minute, while a new one gets
 * its response at once.
 */
const longestWait = 8000

/** Starts a load for which a tap may have to wait. */
export function startLoad<Loaded>(load: () => Promise<Loaded>) {
  const { read, cancel } = cancellableReads()
  let sentAt = 0
  let underWay = 0
  let isOver = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let end!: { resolve: (loaded: Loaded) => void; reject: (failure: unknown) => void }
  const response = new Promise<Loaded>((resolve, reject) => (end = { resolve, reject }))

  function finish() {
    isOver = true
    // Another request still hangs: its timeout would show a toast long after the tap has gone on.
    if (underWay > 1) cancel()
  }
  response.then(finish, finish)

  function send() {
    sentAt = Date.now()
    underWay++
    read(load).then(end.resolve, (failure) => --underWay || end.reject(failure))
  }
  send()

  return {
    /** Resolves with the first response. Rejects once all requests have failed. */
    response,
    /** Returns `response` for a tap. If the latest request gets too old, one more is sent. */
    hurry(): Promise<Loaded> {
      timer ??= setTimeout(
        () => {
          timer = undefined
          if (!isOver) beginQuietly(send)
        },
        Math.max(0, sentAt + longestWait - Date.now()),
      )
      return response
    },
  }
}
