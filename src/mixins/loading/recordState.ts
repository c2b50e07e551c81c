import { isRefusedLook, networkErrorMessage, type RequestFailure } from '@/common/utils/requestFailures'

/** Loading for the first time; there; or not to be had: then the page says why and offers to load again. */
export type RecordState = 'loading' | 'ready' | FailedLoad

interface FailedLoad {
  reason: string
  /** The request got no response, so that a further try may help. */
  isLost?: true
}

/** What is said of a load that failed: the server's own words, unless it was never reached. */
export function failedLoad(failure: unknown): FailedLoad {
  const { __isNetworkError, msg } = (failure ?? {}) as RequestFailure
  const reason = __isNetworkError ? networkErrorMessage(failure) : msg || '加载失败'
  return isRefusedLook(failure) ? { reason } : { reason, isLost: true }
}
