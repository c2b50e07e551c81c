import { isRefusedLook, networkErrorMessage, type RequestFailure } from '@/common/utils/requestFailures'

/** State of a record: loading, loaded, or failed. After a failure the page shows the reason and offers to load again. */
export type RecordState = 'loading' | 'ready' | FailedLoad

interface FailedLoad {
  reason: string
  /** Set unless the server has refused the request: a further try may help. */
  isLost?: true
}

/** Returns the state after a failed load. The reason is the server's own text, or a general text if there is none. */
export function failedLoad(failure: unknown): FailedLoad {
  const { __isNetworkError, msg } = (failure ?? {}) as RequestFailure
  const reason = __isNetworkError ? networkErrorMessage(failure) : msg || '加载失败'
  return isRefusedLook(failure) ? { reason } : { reason, isLost: true }
}
